/*
 * Ends or restarts a level while a ladybird, a routine on a piece or a flock of buttons is still
 * under way, and checks that nothing of it reaches what comes next. The tests bring the board to
 * rest, set something going, wait until it flies, and then quit or start again. The last test
 * stays in its level and compares the counter on the screen with the session's moves.
 */
namespace Lirra.Tests.Play;

/// <summary>A level that ends while things are still in the air.</summary>
public class LeavingLevelTests : LevelTest
{
    static IEnumerable<string> Names(GameObject top) => top.Children.SelectMany(Names).Prepend(top.Name);

    /// <summary>
    /// The load is what the ladybird carries, so the flight is tried both with nothing and with a
    /// bomb.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("SimpleBomb")]
    public void ALadybirdInTheAirGoesWithItsLevel(string load)
    {
        Start(Draw(["rgbrgb", "gbrgby", "rgbygb", "gbrgbr"], """ "targets": "Chip", "targetsCount": [ { "name": "SimpleChipPink", "count": 99 } ], "limit": 9 """));
        Until(() => Bot.CanAct);
        var bird = FieldAssistant.main.currentField!.AddPowerup(new(2, 2), "Ladybird")!;
        ((Ladybird)bird.logic).seed = load;
        Frames(20);
        bird.DestroyChip(Solution.NextId(), "", "");
        Until(() => Ladybird.flyingCount > 0);
        Frames(10);
        Session.Quit();
        Until(() => FieldAssistant.main.fields.Count == 0);
        Frames(60);
        Assert.Empty(Ladybird.targetStack);
        // The whole tree of every loaded scene is searched by name, since an object left behind
        // need not belong to a field any more.
        Assert.DoesNotContain(Scenes.Loaded.SelectMany(static scene => scene.Roots).SelectMany(Names),
            static name => name is "Ladybird" or "FakeSlot" or "Load" or "LadyNavigation");
    }

    /// <summary>Rockets and missiles look for their slots by coordinate.</summary>
    [Fact]
    public void WhatStillGoesOffOnTheOldBoardSparesTheNewOne()
    {
        // Looks the slot up anew each frame, as a rocket would. If it outlived its board, it would
        // hold the piece at (0, 0) of the new one busy, and the wait for Bot.CanAct below would
        // run out after nine seconds.
        static IEnumerator HoldPieces()
        {
            while (true)
            {
                if (Slot.GetSlot(0, 0)?.chip is { } piece)
                    piece.busy = true;
                yield return null;
            }
        }
        var level = Draw(["rgbrgb", "gbrgbr"], """ "targets": "Chip", "targetsCount": [ { "name": "SimpleChipPink", "count": 99 } ], "limit": 9 """);
        Start(level);
        Until(() => Bot.CanAct);
        Slot.GetSlot(2, 0)!.chip!.StartRoutine(HoldPieces());
        Start(level);
        Until(() => Bot.CanAct, 9);
    }

    /// <summary>A button whose place has gone looks for another one. Some land just as the board is taken away.</summary>
    /// <param name="wait">frames of their flight</param>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(12)]
    [InlineData(17)]
    public void ButtonsInTheAirGoWithTheirBoard(int wait)
    {
        var level = LevelFile.Load(LevelTrial.FilesOf("354").First());
        Start(level);
        Until(() => Bot.CanAct);
        ButtonsBank.banksOnField[0].level = 0;
        ButtonsBank.banksOnField[0].Crush(Solution.NextId());
        Until(() => ButtonsBank.flyingCount > 0);
        Frames(wait);
        Start(level);
        Until(() => Bot.CanAct);
        Assert.DoesNotContain(Slot.all.Values, static slot => slot.chip?.logic is ButtonChip);
    }

    /// <summary>
    /// The level has 9 moves and none is made, so a count above 9 can only come from the piece.
    /// </summary>
    [Fact]
    public void MovesOfAMovePieceAreSeenAtOnce()
    {
        Start(Draw(["rgbrgb", "gbrgbr"], """ "targets": "Chip", "targetsCount": [ { "name": "SimpleChipPink", "count": 99 } ], "limit": 9 """));
        Until(() => Bot.CanAct);
        var piece = Assets.Copy<Chip>("MoveChipRed");
        Slot.GetSlot(2, 0)!.chip = piece;
        piece.DestroyChip(Solution.NextId(), "", "");
        Until(() => Session.MovesCount > 9);
        Frames(30);
        Assert.Equal(Session.MovesCount.ToString(), SceneUtils.FindObject("Limit/Moves", includeInactive: false)!.Get<Label>()!.Text);
    }
}
