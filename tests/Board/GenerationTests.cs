using static Lirra.Game.LevelProfile;

namespace Lirra.Tests.Board;

public class GenerationTests : BoardTest
{
    /// <summary>What comes out of a generator over one slot that is emptied again and again: the first letter of each colour.</summary>
    string Release(int count)
    {
        var slot = Slot.all.Values.Single(slot => slot.generator != null);
        var released = "";
        for (var i = 0; i < count; i++)
        {
            Frames(30);
            released += slot.chip == null ? '-' : slot.chip.Object.Name.Replace("SimpleChip", "")[0];
            slot.chip?.Object.Destroy();
        }
        return released;
    }

    [Theory]
    [InlineData("", "RRRRR")]
    [InlineData("'items': [ 'SimpleChipBlue', 'SimpleChipGreen' ]", "BRRRR")]                                                   // one in the whole range
    [InlineData("'items': [ 'SimpleChipBlue', 'SimpleChipGreen' ], 'countGenerated': 'Some'", "BGRRR")]
    [InlineData("'items': [ 'SimpleChipBlue', 'SimpleChipGreen' ], 'countGenerated': 'Some', 'removedAfterGenerated': false", "BGBGR")]
    [InlineData("'items': [ 'SimpleChipBlue', 'SimpleChipGreen' ], 'type': 'ForEveryMove'", "BGRRR")]                           // a request is a position here
    [InlineData("'items': [ 'SimpleChipBlue', 'SimpleChipGreen' ], 'countGenerated': 'Some', 'ignoreLimits': false", "GRRRR")]  // blue is not allowed, and comes when it is
    public void WhatIsPutInOrderComesFirst(string interval, string released)
    {
        interval = interval.Replace('\'', '"');
        var order = interval == "" ? "" : $$""", "generatedChipsInOrder": { "generationType": "Appearance", "intervals": [ { "_xMax": 3, {{interval}} } ] }""";
        Play(["v", "_"], $$"""
            , "generatedChips": [ { "objectType": "SimpleChipRed", "defaultValue": 1 } ]
            , "simpleLimits": [ { "objectType": "SimpleChipBlue", "needLimit": true } ] {{order}}
            """);
        Assert.Equal(released, Release(5));
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(3, 10)]
    [InlineData(5, 50)]
    [InlineData(12, 7)]
    public void TheFirstRangeThatHoldsTheMoveCounts(int move, int expected)
    {
        Session.CurrentMoveNumber = move;
        Assert.Equal(expected, new Rules { defaultValue = 7, rules = [new() { min = 0, max = 4, value = 10 }, new() { min = 3, max = 9, value = 50 }] }.GetCurrentValue());
    }

    /// <summary>A generator's own weights replace the field's; a kind listed twice counts as its first entry says.</summary>
    [Fact]
    public void AGeneratorUsesItsOwnWeightsBeforeTheFields()
    {
        const string Own = """
            , "legend": { "o": { "generator": { "type": "Simple", "generatedChips": [
                { "objectType": "SimpleChipPink", "defaultValue": 1 }, { "objectType": "SimpleChipPink", "defaultValue": 0 } ] } } }
            """;
        Play(["o"], Own + """, "generatedChips": [ { "objectType": "SimpleChipRed", "defaultValue": 1 } ]""");
        Assert.Equal("PPP", Release(3));
    }

    /// <summary>At most two red ones at a time; the rest stays empty until one has gone.</summary>
    [Fact]
    public void LimitsLeaveSlotsEmptyUntilThereIsRoom()
    {
        Play(["vvvv", "____"], """
            , "generatedChips": [ { "objectType": "SimpleChipRed", "defaultValue": 1 } ]
            , "simpleLimits": [ { "objectType": "SimpleChipRed", "needLimit": true, "defaultValue": 2 } ]
            """);
        Settle();
        Assert.Equal("rr__", Picture());
        At(0, 0).Object.Destroy();
        Frames(2);
        Settle();
        Assert.Equal(2, Picture().Count(letter => letter == 'r'));
    }

    /// <summary>On a field seen whole everything there counts against the need, on a panorama only what is on its way out.</summary>
    [Theory]
    [InlineData(false, 3, 1, 2, false)]
    [InlineData(true, 3, 1, 2, true)]
    [InlineData(false, 2, 1, 1, false)]
    [InlineData(true, 2, 2, 0, false)]
    [InlineData(true, 0, 0, 0, false)]
    public void AKindIsNeededAsLongAsTheTargetsAskForMore(bool panorama, int wanted, int destroying, int alive, bool expected)
        => Assert.Equal(expected, Field.IsChipNeed(panorama, wanted, destroying, alive));

    /// <summary>Where hats have nothing of their own, or may not make it, ordinary pieces come.</summary>
    [Theory]
    [InlineData("0, 0, 0, 0, 0, 0, 0, 0, 1", "", "SSS")]
    [InlineData("0, 0, 0, 0, 0, 0, 0, 0, 1", """, "simpleLimits": [ { "objectType": "SimpleBomb", "needLimit": true } ]""", "RRR")]
    [InlineData("", "", "RRR")]
    public void AHatReleasesItsShareOrOrdinaryPieces(string portions, string more, string released)
    {
        Play(["h"], $$"""
            , "legend": { "h": { "generator": { "type": "Hat", "hat": { "portions": { "items": [ {{portions}} ] } } } } }
            , "generatedChips": [ { "objectType": "SimpleChipRed", "defaultValue": 1 } ] {{more}}
            """);
        Session.StartRoutine(HatGeneratorView.ChangingSprites());
        Assert.Equal(released, Release(3));
        Frames(200);
    }

    [Fact]
    public void AHatReleasesAPieceInADropAsSmallAsAnyOther()
    {
        Play(["h"], """, "legend": { "h": { "generator": { "type": "Hat", "hat": { "portions": { "items": [ 0, 0, 0, 0, 0, 1 ] } } } } }""");
        Settle();
        Assert.Equal(At(0, 0).contentScale, At(0, 0).Object.LocalScale);
        Assert.True(At(0, 0).contentScale.X < 1);
    }
}
