/*
 * Picks the level's posters at setup and tracks the ice over them during play. Setup measures all
 * candidates, keeps those under ice, chooses a set without overlaps and drops the others from the
 * board. From then on the chosen list stays as it is, and a poster's health tells its state: above
 * zero it is still covered, at zero its explosion has been queued. Hits, added ice and moved ice
 * change only posters that are still covered, which is what keeps one from exploding twice.
 */
#include "match3/mechanics/poster/PosterController.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/Poster.h"
#include "match3/board/RandomGenerator.h"
#include "match3/generation/cellSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/poster/ExplodePosterAction.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/util/ArrayUtils.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr const char* POSTER_CHANNEL = "Poster";

bool isDirty(const Poster* poster) {
    return poster->health() > 0;
}

}  // namespace

const ClassInfo& PosterController::info() {
    static const ClassInfo info = ClassInfo::of<PosterController, Object>("match3.mechanics.poster.PosterController")
                                      .inject(&PosterController::_field)
                                      .inject(&PosterController::_timeline)
                                      .inject(&PosterController::_builderDO)
                                      .inject(&PosterController::_random);
    return info;
}

void PosterController::setupSource() {
    // Without a poster goal the candidate list stays empty, so the early return below also guards
    // each later use of goal.
    LevelRequirement* goal = _builderDO->getRequirementByType("poster");
    std::vector<Poster*> candidates = goal ? getPosters() : std::vector<Poster*>{};
    if (candidates.empty()) {
        return;
    }
    // Only posters with ice are placed, because others could never be uncovered.
    for (Poster* poster : candidates) {
        // The health measured here has to outlast the clearing of the cells, because isDirty reads
        // it right after this loop to sort out the posters without ice.
        poster->updateHealthAreas(*_field->fieldTable());
        poster->clearCellsFromPoster();
    }
    std::vector<Poster*> covered;
    std::ranges::copy_if(candidates, std::back_inserter(covered), isDirty);

    choosePosters(covered, goal->getCount());
    // With a goal of 5 and only 3 posters placed, the goal becomes 3. It is only ever lowered:
    // where the limits let more posters in than the goal asks for, it stays as it is.
    if (std::ssize(_allPosters) < goal->getCount()) {
        Cc::warnch(POSTER_CHANNEL, fmt::format("Can't create {} ! Please fix this level.", goal->getCount()));
        Cc::warnch(POSTER_CHANNEL, "Fixing requirement to prevent deadlock");
        goal->count = static_cast<int>(_allPosters.size());
    }
    setPostersToField();
    // The top left cells of rejected candidates still point to their posters, those without ice
    // included, so the pointers are cleared. This must come after the choice is final.
    for (const Poster* poster : candidates) {
        if (std::ranges::find(_allPosters, poster) == _allPosters.end()) {
            poster->cellTopLeft()->poster = nullptr;
        }
    }
}

std::vector<Poster*> PosterController::getPosters() const {
    std::vector<Poster*> posters;
    for (const GameCell* cell : _field->fieldTable()->selectCells(selectors::POSTER_CELLS)) {
        posters.push_back(cell->poster);
    }
    return posters;
}

// Fills _allPosters anew in each attempt and stops as soon as there are enough. The candidates
// come by value because they are shuffled and sorted here. If all ten attempts fall short, the
// choice of the last one stays, and setupSource adapts the goal to it.
void PosterController::choosePosters(std::vector<Poster*> candidates, int wanted) {
    constexpr int ATTEMPTS = 10;
    const bool isLimited =
        std::ranges::any_of(_builderDO->postersLimit, [](const auto& limit) { return limit.second > 0; });
    for (int attempt = 0; attempt < ATTEMPTS; ++attempt) {
        Cc::logch(POSTER_CHANNEL, fmt::format("Try create posters. Iteration {}", attempt));
        _allPosters.clear();
        ArrayUtils::shuffleArray(candidates, *_random);
        // Posters with a higher indexSize get their place first. The shuffle before it therefore
        // only changes the order among those of equal indexSize, and that is what makes one
        // attempt differ from the next.
        quickSort(candidates, by(descending(&Poster::indexSize)));
        if (isLimited) {
            anomalySelectPostersToDeploy(candidates);
        } else {
            selectedPostersToDeploy(candidates, wanted);
        }
        if (std::ssize(_allPosters) >= wanted) {
            return;
        }
        const size_t addedSum = isLimited ? _allPosters.size() : 0;
        // With limits this is always true, so a limited level gets a single attempt. Without
        // limits it is true only if nothing was placed, which means there were no candidates. For
        // example, 2 of 3 wanted posters without limits give 2 against 0, and another attempt
        // follows.
        const bool isAllThatFits = _allPosters.size() == addedSum;
        Cc::logch(POSTER_CHANNEL,
                  fmt::format("{}{} from {} addedSum{}", isAllThatFits ? "Created max available" : "Created ",
                              _allPosters.size(), wanted, addedSum));
        if (isAllThatFits) {
            return;
        }
    }
}

void PosterController::selectedPostersToDeploy(const std::vector<Poster*>& candidates, int wanted) {
    for (Poster* poster : candidates) {
        // A candidate that overlaps is passed over and the search goes on, so a later one may
        // still fill the gap.
        if (std::ssize(_allPosters) < wanted && !overlapsPlaced(*poster)) {
            _allPosters.push_back(poster);
        }
    }
}

/// Places as many posters of each size as the level's limits allow, regardless of the goal's count.
void PosterController::anomalySelectPostersToDeploy(const std::vector<Poster*>& candidates) {
    for (Poster* poster : candidates) {
        const Size size = poster->size();
        const int* limit = _builderDO->postersLimit.find(fmt::format("poster{}x{}", size.width, size.height));
        // The limit is per size: with a limit of 2 for "poster2x3", a third poster of that size is
        // skipped. A size that is missing from the limits, or has 0 there, gets none at all.
        if (limit && std::ranges::count(_allPosters, size, &Poster::size) < *limit && !overlapsPlaced(*poster)) {
            _allPosters.push_back(poster);
        }
    }
}

bool PosterController::overlapsPlaced(const Poster& poster) const {
    return std::ranges::any_of(_allPosters, [&](const Poster* placed) { return placed->hitTestPoster(poster); });
}

void PosterController::setPostersToField() {
    // All posters leave their cells first, because one may have moved to the old place of another.
    std::vector<Poster*> dirty;
    for (Poster* poster : _allPosters) {
        poster->clearCellsFromPoster();
        if (isDirty(poster)) {
            dirty.push_back(poster);
        }
    }
    // Only posters that were covered before are measured again. One that had reached zero earlier
    // already has its explosion and must not get a second.
    for (Poster* poster : dirty) {
        poster->updateHealthAreas(*_field->fieldTable());
        if (!isDirty(poster)) {
            explode(poster);
        }
    }
}

void PosterController::hitPostersAtCell(GameCell* cell) {
    if (_field->unitTest && cell->isClone) {
        return;  // the posters belong to the live board, not to the one for trials
    }
    for (Poster* poster : _allPosters) {
        // Only the step to zero counts: a hit that takes the health from 2 to 1 does nothing more,
        // from 1 to 0 it explodes the poster, and a poster at 0 isn't hit at all.
        if (isDirty(poster) && poster->hit(cell) && !isDirty(poster)) {
            explode(poster);
        }
    }
}

void PosterController::spawnBlockerToCell(GameCell* cell) {
    for (Poster* poster : _allPosters) {
        // A poster at zero is already due to explode, so new ice can't bring it back.
        if (isDirty(poster)) {
            poster->addHealth(cell);
        }
    }
}

// The poster stays in _allPosters with zero health; only the action takes it off the board.
void PosterController::explode(Poster* poster) {
    constexpr float SEEN_UNCOVERED = 0.4f;
    _timeline->addAction(make<ExplodePosterAction>(poster), SEEN_UNCOVERED);
}

int PosterController::getCountDirtyPosters() const {
    return static_cast<int>(std::ranges::count_if(_allPosters, isDirty));
}

}  // namespace game::match3
