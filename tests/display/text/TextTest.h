// Texts in a font whose letters are squares, so that their places can be worked out by hand.
#pragma once

#include "display/text/BitmapFont.h"
#include "display/text/TextField.h"
#include "display/textures/NativeTextureWrapper.h"
#include "tests/display/SceneryTest.h"

namespace game::display {

class TextTest : public SceneryTest {
protected:
    static constexpr char FIRST = ' ';
    static constexpr char LAST = 'z';

    TextTest() { TextField::registerBitmapFont(make<BitmapFont>(page(), squares()), "squares"); }

    static Ref<SceneryTexture> page() {
        return SceneryTexture::fromBitmapData(
            NativeTextureWrapper::getTextureWrapper(engine::Texture::create(1024, 16, engine::TextureFormat::Rgba32)));
    }

    /// The description of a font whose letters, size and line height are all 10. The letters lie side by side in its
    /// picture. Its dash looks like its hyphen.
    static std::string squares(std::string_view info = "") {
        std::string xml = fmt::format(
            "<font><info face='squares' size='10' {}/><common lineHeight='10' base='8'/><chars count='92'>"
            "<char id='32' x='0' y='0' width='0' height='0' xoffset='0' yoffset='0' xadvance='10'/>",
            info);
        for (char letter = FIRST + 1; letter <= LAST; ++letter) {
            xml += fmt::format("<char id='{}' x='{}' width='10' height='10'/>", int{letter}, (letter - FIRST) * 10);
        }
        return xml + fmt::format("<char id='8212' x='{}' width='10' height='10'/></chars></font>", ('-' - FIRST) * 10);
    }

    Ref<TextField> addText(std::string_view text, float width, float height) {
        const Ref<TextField> field = make<TextField>(width, height, text, "squares", 10.0F);
        scenery->root()->addChild(field);
        return field;
    }

    static std::vector<engine::Vertex> vertices(TextField& field) {
        field.forceRedraw();
        const engine::Mesh& mesh = field.renderer().mesh();
        std::vector<engine::Vertex> result;
        for (size_t i = 0; i < mesh.positions().size(); ++i) {
            result.push_back({mesh.positions()[i], mesh.uvs()[i], mesh.colors()[i]});
        }
        return result;
    }

    /// The visible letters, with "|" between the rows.
    static std::string rows(TextField& field) {
        std::string seen;
        const std::vector<engine::Vertex> corners = vertices(field);
        for (size_t i = 0; i < corners.size(); i += 4) {
            if (i > 0 && corners[i].position.y != corners[i - 4].position.y) {
                seen += '|';
            }
            seen += static_cast<char>(FIRST + std::lround(corners[i].uv.x * 102.4F));
        }
        return seen;
    }
};

}  // namespace game::display
