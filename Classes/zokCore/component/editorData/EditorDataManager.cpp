/*
 * Holds the workbook in memory and answers questions about its cells, links and animations. Reader
 * fills the sheets from a stream, first the headers and then the rows, because the column types
 * say how to read each cell. A cell keeps only a 16-bit place in one of three pools, so the
 * column's type must pick the pool; findCell checks the type before a getter looks the value up.
 * Animations are loaded when first asked for and then shared from a cache by name.
 */
#include "zokCore/component/editorData/EditorDataManager.h"

#include <map>

#include "engine/base/Lists.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/AnimationData.h"
#include "zokCore/component/editorData/EditorFile.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/editorData/SpineAnimationData.h"

namespace cc {

namespace {

using Type = EditorDataManager::BaseDataElementType;

// Kinds 3, 5 and 6 fold into Pair and Short: kind 3 is read as two 16-bit numbers, kind 6 as one.
// An unlisted kind becomes Nothing, for which readCell takes no bytes from the stream.
Type typeOfKind(int kind) {
    switch (kind) {
        case 0:
            return Type::Text;
        case 1:
            return Type::Integer;
        case 2:
        case 3:
            return Type::Pair;
        case 4:
        case 5:
        case 6:
            return Type::Short;
        default:
            return Type::Nothing;
    }
}

// Gives equal values one place in a pool, while the file is read.
template <class Value>
class Places {
public:
    explicit Places(std::vector<Value>& pool) : pool_(pool) {}

    // Equal values share a place: 7, 9, 7 put into an empty pool give 0, 1, 0, and the pool holds
    // just 7 and 9.
    uint16_t of(const Value& value) {
        const auto found = places_.find(value);
        if (found != places_.end()) return found->second;
        // With 65535 entries one more still fits, in place 65535, the highest that uint16_t can
        // hold.
        if (pool_.size() > UINT16_MAX) {
            engine::log("the workbook has too many different values");
            return 0;
        }
        const auto place = static_cast<uint16_t>(pool_.size());
        pool_.push_back(value);
        places_.emplace(value, place);
        return place;
    }

private:
    std::vector<Value>& pool_;
    std::map<Value, uint16_t> places_;
};

}  // namespace

class EditorDataManager::Reader {
public:
    // The pools must be empty here: each Places starts with an empty map and knows nothing of
    // values already in its pool.
    Reader(EditorDataManager& manager, InputStream& in)
        : manager_(manager),
          in_(in),
          integers_(manager.integers_),
          texts_(manager.texts_),
          pairs_(manager.pairs_) {}

    void readWorkbook() {
        for (int left = in_.ReadJInt16(); left > 0; --left) readHeader();
        // Read only to move the stream on to the first row count.
        in_.ReadJInt16();
        for (Sheet& sheet : manager_.sheets_) readRows(sheet);
    }

private:
    void readHeader() {
        Sheet sheet;
        sheet.name = in_.ReadStringUTF8();
        for (int left = in_.ReadJInt16(); left > 0; --left) {
            sheet.columns.push_back(typeOfKind(in_.ReadJInt16()));
            in_.ReadJInt16();
        }
        manager_.sheets_.push_back(std::move(sheet));
    }

    void readRows(Sheet& sheet) {
        for (int left = in_.ReadJInt16(); left > 0; --left) {
            Row row;
            for (int links = in_.ReadJInt16(); links > 0; --links) row.links.push_back(readLink());
            in_.ReadJInt16();  // the number of cells, which is that of the columns
            row.cells.reserve(sheet.columns.size());
            // The column types alone decide how many cells are read, so cells and columns have
            // equal lengths, which findCell relies on.
            for (const Type type : sheet.columns) row.cells.push_back(readCell(type));
            if (in_.ranOut()) return;  // a file that is cut short has no more whole rows
            sheet.rows.push_back(std::move(row));
        }
    }

    Link readLink() {
        Link link;
        link.type = in_.ReadJInt16();
        link.index = in_.ReadJInt16();
        link.value1 = in_.ReadJInt16();
        link.value2 = in_.ReadJInt16();
        return link;
    }

    uint16_t readCell(Type type) {
        switch (type) {
            case Type::Text:
                return texts_.of(in_.ReadStringUTF8());
            case Type::Integer:
                return integers_.of(in_.ReadJInt32());
            case Type::Short:
                return integers_.of(in_.ReadJInt16());
            case Type::Pair: {
                const int first = in_.ReadJInt16();
                return pairs_.of({first, in_.ReadJInt16()});
            }
            case Type::Nothing:
                break;
        }
        // Fills the slot of a Nothing column, so that the cells after it stay under their own
        // columns.
        return 0;
    }

    EditorDataManager& manager_;
    InputStream& in_;
    Places<int> integers_;
    Places<std::string> texts_;
    Places<std::vector<int>> pairs_;
};

// Sheets and pools are cleared together, as cells are places in the pools; cached animations stay.
// Whole rows read before a file broke off are kept, and the false answer makes readEditorFile log
// the damage.
void EditorDataManager::initGameDataWithFile(const std::string& path) {
    sheets_.clear();
    integers_.clear();
    texts_.clear();
    pairs_.clear();

    readEditorFile(path, [this](InputStream& in) {
        Reader(*this, in).readWorkbook();
        return !in.ranOut();
    });
}

int EditorDataManager::getDataCountByType(int sheet) const {
    if (!engine::hasIndex(sheets_, sheet)) return 0;
    return static_cast<int>(sheets_[static_cast<size_t>(sheet)].rows.size());
}

const EditorDataManager::Row* EditorDataManager::findRow(int sheet, int row) const {
    // An unknown sheet counts 0 rows, so this test refuses it as well.
    if (row < 0 || row >= getDataCountByType(sheet)) return nullptr;
    return &sheets_[static_cast<size_t>(sheet)].rows[static_cast<size_t>(row)];
}

const uint16_t* EditorDataManager::findCell(int sheet, int row, int column,
                                            BaseDataElementType type) const {
    const Row* found = findRow(sheet, row);
    if (!found || !engine::hasIndex(found->cells, column)) return nullptr;

    const auto place = static_cast<size_t>(column);
    const BaseDataElementType actual = sheets_[static_cast<size_t>(sheet)].columns[place];
    // Short cells lie in the integers pool too, so an Integer question may read them. Text and
    // Pair must match exactly, since their places count in other pools.
    const bool fits = actual == type || (actual == Short && type == Integer);
    return fits ? &found->cells[place] : nullptr;
}

template <>
int EditorDataManager::getValue(int sheet, int row, int column) const {
    const uint16_t* place = findCell(sheet, row, column, Integer);
    return place ? integers_[*place] : 0;
}

template <>
const std::string& EditorDataManager::getString(int sheet, int row, int column) const {
    // Static, because the caller gets a reference that must outlast the call.
    static const std::string kNone;
    const uint16_t* place = findCell(sheet, row, column, Text);
    return place ? texts_[*place] : kNone;
}

template <>
const std::vector<int>& EditorDataManager::getVector(int sheet, int row, int column) const {
    static const std::vector<int> kNone;
    const uint16_t* place = findCell(sheet, row, column, Pair);
    return place ? pairs_[*place] : kNone;
}

int EditorDataManager::getLinkDataCount(int sheet, int row) const {
    const Row* found = findRow(sheet, row);
    return found ? static_cast<int>(found->links.size()) : -1;
}

int EditorDataManager::linkNumber(int sheet, int row, int link, int16_t Link::*number) const {
    // A missing row has a count of -1, so every link number fails this test and findRow below is
    // not null.
    if (link < 0 || link >= getLinkDataCount(sheet, row)) return -1;
    return findRow(sheet, row)->links[static_cast<size_t>(link)].*number;
}

// --- animations

namespace {

const std::string& nameOf(int animation) {
    return the<SceneCommonDataManager>().getAniFileNameByClassID(animation);
}

// What could not be loaded is tried again the next time.
template <class Data, class Load>
std::shared_ptr<const Data> findOrLoad(
    std::unordered_map<std::string, std::shared_ptr<const Data>>& known, const std::string& name,
    Load load) {
    const auto found = known.find(name);
    if (found != known.end()) return found->second;
    std::shared_ptr<const Data> data = load(name);
    // The cache holds a share of its own, so loaded data stays in memory after its last user lets
    // go, and later calls get the same object.
    if (data) known.emplace(name, data);
    return data;
}

}  // namespace

std::shared_ptr<const AnimationData> EditorDataManager::getAnimationDataBy(int animation) {
    return getAnimationDataBy(nameOf(animation));
}

std::shared_ptr<const AnimationData> EditorDataManager::getAnimationDataBy(
    const std::string& name) {
    return findOrLoad(clips_, name, [](const std::string& unknown) {
        const auto& config = the<GlobleConfig>();
        return AnimationData::createWithFileName(config.getAnimationDataPath(unknown));
    });
}

std::shared_ptr<const SpineAnimationData> EditorDataManager::getSpineAnimationDataBy(
    int animation) {
    return getSpineAnimationDataBy(nameOf(animation));
}

std::shared_ptr<const SpineAnimationData> EditorDataManager::getSpineAnimationDataBy(
    const std::string& name) {
    return findOrLoad(skeletons_, name, SpineAnimationData::createWithFileName);
}

// Loads the skeleton if it is not cached yet, so the first question can cost a file read.
float EditorDataManager::getSpineAnimationDurationBy(int animation, int action) {
    const auto data = getSpineAnimationDataBy(animation);
    const auto* found =
        data ? data->getSkeletonData()->findAnimation(data->getActionNameByIndex(action)) : nullptr;
    return found ? found->duration : -1;
}

}  // namespace cc
