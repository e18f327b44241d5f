/*
 * Checks that the profile's list of worn items and the skin of the heroine's figure agree, or
 * differ only while a hat is worn for a scene. Changing an amount in the profile is enough to
 * dress her; WearItem, UnwearItem and Restore act on the controller directly.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

public class WardrobeTests : GameTest
{
    static WardrobeController Wardrobe => PlayerController.main!.Get<WardrobeController>()!;
    static string Hat => PlayerController.main!.GetBelow<SkeletonView>()!.Skin;
    static string Worn => string.Join(",", Profile.Player.wear.Select(worn => worn.itemId));

    [Fact]
    public void ANewHatIsPutOnAndKept()
    {
        StartOnMap();
        Assert.Equal("", Hat);
        foreach (var hat in new[] { "hat_rose", "hat_gold", "hat_cosy", "hat_captain", "hat_ball" })
        {
            Profile[hat] = 1;
            Assert.Equal((hat, hat), (Worn, Hat));
            Frames(20);
            TakePicture($"wardrobe-{hat}");
        }
        // Losing the last one does not take the hat off.
        Profile["hat_ball"] = 0;
        Assert.Equal(("hat_ball", "hat_ball"), (Worn, Hat));

        // Also one that comes while nobody sees the map.
        Location.main!.Object.IsActive = false;
        // Set to 0 first, because the rose hat is owned already and only a rising amount counts as
        // a new one.
        Profile["hat_rose"] = 0;
        Profile["hat_rose"] = 1;
        Location.main.Object.IsActive = true;
        Assert.Equal(("hat_rose", "hat_rose"), (Worn, Hat));

        // And in a place where she isn't.
        PlayerController.main!.Object.Destroy();
        Frames(1);
        Profile["hat_gold"] = 2;
        Assert.Equal("hat_gold", Worn);
    }

    [Fact]
    public void AHatForASceneIsNotKept()
    {
        StartOnMap();
        Profile["hat_rose"] = 1;
        Wardrobe.WearItem("hat_captain", updateProfile: false);
        // An item that is no hat and an unknown name must both change nothing, even when the
        // profile is to be updated.
        Wardrobe.WearItem("gold", updateProfile: false);
        Wardrobe.WearItem("no such thing", updateProfile: true);
        Assert.Equal(("hat_rose", "hat_captain"), (Worn, Hat));
        Wardrobe.Restore();
        Assert.Equal("hat_rose", Hat);
        Wardrobe.UnwearItem(WardrobeItem.WardrobeType.Hat, updateProfile: true);
        Assert.Equal(("", ""), (Worn, Hat));
    }
}
