/*
 * Presses and switches buttons, toggles and toggle groups and checks their look, state and
 * callbacks. Toggle builds a toggle that writes each change to told, as "a on", so a test can
 * check the order of calls as well as the result. Injected presses need frames to take effect,
 * while changes made through isOn or Set are checked at once.
 */
using Lirra.Tests.Runtime;

namespace Lirra.Tests.UI;

public class ControlTests : InterfaceTest
{
    readonly List<string> told = [];

    KelvoToggle Toggle(string name, KelvoToggleGroup? group = null, float y = 0)
    {
        var toggle = Area<Image>(name, 0, y, 100, 100).Object.Add<KelvoToggle>();
        toggle.graphic = Area<Image>("Mark", 0, 0, 50, 50, toggle.Object);
        toggle.group = group;
        toggle.onValueChanged.Add(on => told.Add($"{name} {(on ? "on" : "off")}"));
        return toggle;
    }

    [Fact]
    public void APressShrinksTheButtonAndItSpringsBack()
    {
        var button = Area<Image>("Button", 0, 0, 100, 100).Object.Add<KelvoButton>();
        var image = button.Get<Image>()!;
        var rest = image.Material;
        Frames(1);
        Injected.Press(Pixel(0, 0));
        Frames(6);
        Assert.Equal((0.9f, 1.4f), (button.Object.LocalScale.X, image.Material.Color.R));
        // The brighter colour sits on a material of the button's own. Colouring the resting one
        // would also change whatever else uses it.
        Assert.NotSame(rest, image.Material);
        Injected.Release();
        Frames(5);
        // The spring overshoots before it comes to rest at exactly 1.
        Assert.True(button.Object.LocalScale.X > 1);
        Frames(35);
        Assert.Equal(1, button.Object.LocalScale.X);
        Assert.Same(rest, image.Material);

        Injected.Press(Pixel(0, 0));
        Frames(3);
        // Hiding a pressed button has to restore size and material at once, as no frame runs
        // before the check.
        button.Object.IsActive = false;
        button.Object.IsActive = true;
        Assert.Equal((1f, rest), (button.Object.LocalScale.X, image.Material));
    }

    [Fact]
    public void AClickSwitchesAndTheMarkFadesIn()
    {
        var toggle = Toggle("Music");
        Frames(2);
        Assert.Equal(0, toggle.graphic!.Alpha);
        Injected.Click(Pixel(0, 0));
        Frames(8);
        Assert.Equal((true, 1f), (toggle.isOn, toggle.graphic.Alpha));
        // Set without a callback adds nothing to told.
        toggle.Set(false, sendCallback: false);
        Assert.Equal(["Music on"], told);
        toggle.isOn = true;
        toggle.Object.IsActive = false;
        toggle.Object.IsActive = true;
        Assert.False(toggle.isOn);
    }

    [Fact]
    public void InAGroupOneIsOn()
    {
        var group = new GameObject("Group").Add<KelvoToggleGroup>();
        var (a, b) = (Toggle("a", group, 200), Toggle("b", group));
        Frames(1);
        a.isOn = true;
        b.isOn = true;
        Assert.Equal(["a on", "a off", "b on"], told);

        told.Clear();
        // The last toggle that is on can't be switched off while allowSwitchOff is false. It comes
        // on again and tells so.
        b.isOn = false;
        Assert.True(b.isOn);
        Assert.Equal(["b on"], told);

        group.SetAllTogglesOff();
        Assert.Equal((false, false), (b.isOn, group.allowSwitchOff));

        var c = Toggle("c", null, -200);
        a.isOn = c.isOn = true;
        // Both a and c are on when c joins, and the newcomer wins.
        c.group = group;
        Assert.Equal([c], group.ActiveToggles());

        var error = Assert.Throws<ArgumentException>(() => group.NotifyToggleOn(null));
        Assert.Equal($"KelvoToggle  is not part of KelvoToggleGroup {group}", error.Message);
    }
}
