/*
 * Follows a role's portrait from the web to the disk and into an image, with a default head in its
 * place until then. A test puts a picture on the local web and gives its key to SetAvatarKey;
 * UpdateAvatarImg then decides between the head, the file on the disk and a download. The results
 * are read from the path that the image shows and from the number of requests the web has counted.
 */
#include "ui/media/avatar_manager.h"

#include "engine/io/files.h"
#include "engine/render/image_file.h"
#include "engine/widgets/image.h"
#include "tests/ui/media/media_test.h"
#include "ui/panel.h"
#include "ui/people/person.h"

namespace {

// Shifted right by 20 bits, both ids give 5, the folder in Address.
constexpr int64_t kRole = (5 << 20) + 1, kOther = (5 << 20) + 2;

struct AvatarManagerTest : MediaTest {
  // Puts a portrait of that size on the web and returns its key.
  uint32_t PutPortrait(int64_t role_id, int size) {
    std::string file = UtilEx::getDataPath() + "portrait";
    // Four bytes of 255 for each pixel: 1024 bytes for a size of 16. The size is what makes two
    // portraits differ, and with them their keys.
    WritePng(file, {size, size, std::vector<uint8_t>(size_t(size * size * 4), 255)});
    realm.web.Put(Address(role_id), UtilEx::readText(file));
    // The key is taken from the same bytes that the web will serve, so the download matches it.
    return UtilEx::getFileKey(file, 2048);
  }
  static std::string Address(int64_t role_id) {
    return "voice/avatar/5/" + std::to_string(role_id) + "_small.jpg";
  }
  std::string Shown() const { return image->getPath(); }
  bool Shows(int64_t role_id) const { return Shown() == AvatarManager::GetFilePath(role_id, false); }

  Own<AvatarManager> avatars = New<AvatarManager>();
  Ref<XImage> image = XImage::create();
  const std::string default_head = "res/xui/head/role_head/small_2_1.png";
};

TEST_F(AvatarManagerTest, ShowsTheDefaultHeadUntilThePortraitIsThere) {
  avatars->UpdateAvatarImg(image, kRole, 0, false, false, 1);
  EXPECT_EQ(Shown(), "");
  avatars->SetAvatarKey(kRole, 0, PutPortrait(kRole, 16));
  // The second call comes while the first one's download is under way and must join it: one
  // request is counted below.
  for (int i = 0; i < 2; ++i) avatars->UpdateAvatarImg(image, kRole, 12, false, true, 1);
  EXPECT_EQ(Shown(), default_head);
  EXPECT_TRUE(Until([&] { return Shows(kRole); }));
  EXPECT_EQ(image->getDrawMode(), DrawMode::Grey);
  EXPECT_EQ(realm.web.CountRequests(Address(kRole)), 1);

  avatars = nullptr;  // the next start finds it on the disk
  avatars = New<AvatarManager>();
  avatars->UpdateAvatarImg(image, kRole, 12, false, false, 1);
  // The file is on the disk, but without a key for the role it is not shown.
  EXPECT_EQ(Shown(), default_head);
  // The same 16-pixel picture gives the same key, so the file on the disk is shown at once. The
  // total of two requests at the end leaves no room for a download here.
  avatars->SetAvatarKey(kRole, 0, PutPortrait(kRole, 16));
  avatars->UpdateAvatarImg(image, kRole, 12, false, false, 1);
  EXPECT_TRUE(Shows(kRole));

  avatars->SetAvatarKey(kRole, 0, PutPortrait(kRole, 24));  // the player has chosen a new one
  avatars->UpdateAvatarImg(image, kRole, 12, false, false, 1);
  EXPECT_TRUE(Until([&] { return Shows(kRole); }));
  // Old and new portrait share one path, so the size has to tell them apart.
  EXPECT_EQ(image->getContentSize(), Size(24, 24));
  EXPECT_EQ(realm.web.CountRequests(Address(kRole)), 2);
}

TEST_F(AvatarManagerTest, AReusedImageShowsTheLastRole) {
  avatars->SetAvatarKey(kRole, 0, PutPortrait(kRole, 16));
  avatars->SetAvatarKey(kOther, 0, PutPortrait(kOther, 24));
  // The delay keeps the first role's portrait under way while the image passes on to the second
  // role.
  realm.web.SetFault(Address(kOther), {.wait = 0.05});
  avatars->UpdateAvatarImg(image, kOther, 1);
  avatars->UpdateAvatarImg(image, kRole, 1);
  EXPECT_TRUE(Until([&] { return Shows(kRole); }));
  // No key was set for role 7, so the head replaces the portrait that the image showed before.
  avatars->UpdateAvatarImg(image, 7, 12, false, false, 1);
  EXPECT_EQ(Shown(), default_head);
}

TEST_F(AvatarManagerTest, ABrokenPortraitLeavesTheDefaultHead) {
  // An empty file and one that is no picture. After either, the key stops being 77, and the next
  // update makes no new request.
  for (const char* content : {"", "<html>"}) {
    avatars->SetAvatarKey(kRole, 0, 77);
    realm.web.Put(Address(kRole), content);
    // Requests add up over both rounds, hence the count before the update.
    const int asked = realm.web.CountRequests(Address(kRole));
    avatars->UpdateAvatarImg(image, kRole, 12, false, false, 1);
    EXPECT_TRUE(Until([&] { return avatars->GetAvatarKey(kRole, false) != 77; }));
    avatars->UpdateAvatarImg(image, kRole, 12, false, false, 1);
    EXPECT_EQ(Shown(), default_head);
    EXPECT_EQ(realm.web.CountRequests(Address(kRole)), asked + 1);
  }
  faults = "";
  avatars->SetAvatarKey(kOther, 0, 77);
  avatars->UpdateAvatarImg(image, kOther, 12, false, false, 1);
  // Nothing was put on the web for this role, so the download logs a fault. The second update must
  // not ask again. The faults are cleared afterwards because the fixture expects none at its end.
  EXPECT_TRUE(Until([&] { return !faults.empty(); }));
  avatars->UpdateAvatarImg(image, kOther, 12, false, false, 1);
  Advance(1);
  EXPECT_EQ(realm.web.CountRequests(Address(kOther)), 1);
  faults = "";
}

TEST_F(AvatarManagerTest, ARefreshOfAPersonKeepsItsDownload) {
  const auto row = New<Panel>();
  row->node_t_list["imgHead"] = image;
  PersonVo who;
  who.role_id = kRole;
  who.prof = 12;
  who.guild_name = "听雨阁";
  avatars->SetAvatarKey(kRole, 0, PutPortrait(kRole, 16));
  realm.web.SetFault(Address(kRole), {.wait = 0.05});
  // Until calls this before each frame, so the row is filled again and again during the delayed
  // download. One request in total shows that a refresh does not start it over.
  const auto refresh = [&] {
    who.Show(*row);
    return Shows(kRole);
  };
  EXPECT_TRUE(Until(refresh));
  EXPECT_EQ(realm.web.CountRequests(Address(kRole)), 1);
}

}  // namespace
