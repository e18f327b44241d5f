/*
 * Tests the developer's number field on its own, then the whole panel as it is reached in the
 * game. The panel appears only if LIRRA_PANEL is set before the start, so the second test starts
 * once without it and once with it.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Core;

public class DeveloperTests : GameTest
{
    [Fact]
    public void AWrittenNumberStaysUntilTheGameHasTheSame()
    {
        // Inactive until the field is assigned, so that the component doesn't wake without its
        // inputValue.
        var item = new GameObject("Number") { IsActive = false };
        var number = item.Add<DebugButtonSpin>();
        number.inputValue = Assets.Copy("DebugNumber", item).Child("Field")!.Get<InputField>()!;
        item.IsActive = true;

        number.SetDefaultCount(5);
        number.AddValue();
        number.AddValue();
        Assert.True(number.IsEditing);
        number.SetDefaultCount(6);
        // Two steps up from 5 make 7, and the 6 offered by the game doesn't overwrite a number
        // being edited.
        Assert.Equal(7, number.GetCount());
        number.SubValue();
        number.SubValue();
        Assert.False(number.IsEditing);
        number.SetDefaultCount(6);
        Assert.Equal(6, number.GetCount());
        number.inputValue.Text = "six";
        number.AddValue();
        // Text that is no number counts as 0 and is left as written by AddValue.
        Assert.Equal((0, "six", false), (number.GetCount(), number.inputValue.Text, number.IsEditing));
        number.inputValue.Text = "";
        number.SetDefaultCount(6);
        Assert.Equal("", number.inputValue.Text);
    }

    [Fact]
    public void OnlyWhoAsksForItGetsThePanel()
    {
        StartOnMap();
        Assert.Null(SceneUtils.FindObject("DebugPanel", includeInactive: true));
        StartAnew();
        Environment.SetEnvironmentVariable("LIRRA_PANEL", "1");
        try
        {
            StartOnMap();
        }
        finally
        {
            // The variable belongs to the whole process, so it is cleared even on failure, or
            // later tests would get the panel.
            Environment.SetEnvironmentVariable("LIRRA_PANEL", null);
        }
        DebugPanel.Log("Kettle", "Tea", "boils");
        Frames(2);
        Assert.Contains("Tea Kettle: boils", SceneUtils.FindObject("DebugPanel/All/Log", includeInactive: false)!.Get<Label>()!.Text);
        Tap("DebugPanel/All/Unlock");
        Tap("Controls/Gold/More");
        Tap("Controls/Gold/Apply");
        Assert.Equal(901, Profile["gold"]);
        Tap("Controls/ToWalk");
        Tap("Controls/Walk/On");
        Tap("Controls/Walk/On");
        TakePicture("developer");
        Assert.Equal("2/19", SceneUtils.FindObject("Walk/Place/Text", includeInactive: false)!.Get<Label>()!.Text);
        Frames(200);
        // The place is a fraction while walking, hence the tolerance around waypoint 2, which the
        // two taps chose.
        Assert.Equal(2, PlayerController.main!.characterNavigation.GetWaypoint(), .05f);
    }
}
