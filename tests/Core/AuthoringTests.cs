/*
 * Builds a Kettle from markup, one faulty or sound setting at a time, and compares the complaints
 * of AuthoringRules with the expected sentence. Kettle exists only to carry the attributes that
 * these rules read.
 */
namespace Lirra.Tests.Core;

public sealed class Kettle : Component
{
    public sealed class Whistle
    {
        [SoundList(SoundType.SoundEffect)] public string sound = "";
    }

    public bool boils;
    [Range(0, 100)] public int degrees;
    /// <summary>
    /// Counts only while boils is true; lid below is the reverse and counts while boils is false,
    /// which is the default.
    /// </summary>
    [ShowWhen(nameof(boils))] public float steam = 1;
    [Range(1f, 2f, nameof(boils), ShowWhenAttribute.Condition.Equals, false)] public float lid = 1.5f;
    [MinMax(0, 1)] public Vector2 bubbles = new(0, 1);
    public ClipPlayer? player;
    /// <summary>
    /// The names allowed come from the component that player points to, and complaints use the
    /// caption Dance instead of the field's name.
    /// </summary>
    [AnimationsList(nameof(player)), Caption("Dance")] public string clip = "";
    public List<Whistle> whistles = [];
}

public class AuthoringTests : WorldTest
{
    /// <summary>Each setting is named with what is wrong, also in a record of a list.</summary>
    [Theory]
    [InlineData("degrees=\"101\"", "degrees is 101, not between 0 and 100")]
    [InlineData("steam=\"2\"", "steam is 2, which counts for nothing while boils is False")]
    [InlineData("steam=\"2\" boils=\"true\"", "")]
    [InlineData("lid=\"3\"", "lid is 3, not between 1 and 2")]
    [InlineData("bubbles=\"0.6,0.4\"", "bubbles is <0.6, 0.4>, not a lower and an upper number from 0 to 1")]
    [InlineData("clip=\"PumpShow\"", "")]
    [InlineData("clip=\"Pump\"", "Dance is 'Pump', which player can't play")]
    [InlineData("><whistles sound=\"BombCrush\"/><whistles sound=\"Silence\"/", "whistles.sound is 'Silence', and there is no such sound")]
    public void WhatCantBeMeantIsNamed(string settings, string complaint)
    {
        // Settings that start with '>' close the opening tag themselves and add child records;
        // their last '/' joins the '>' added here, so Kettle then needs a closing tag of its own.
        var end = settings.StartsWith('>') ? "></Kettle>" : "/>";
        var text = $"""<Object name="Kettle"><ClipPlayer clips="PumpShow"/><Kettle player="." {settings}{end}</Object>""";
        var markup = Markup.Read(new MemoryStream(System.Text.Encoding.UTF8.GetBytes(text)), "kettle.xml");
        var kettle = new Blueprint(markup).Copy(null);
        // The lists must match whole, so a second, unexpected complaint fails the case too.
        Assert.Equal(complaint == "" ? [] : [$"Kettle (Kettle): {complaint}"], AuthoringRules.Complaints(kettle));
    }
}
