using Lirra.Tests.Journeys;
using Lirra.Tests.Play;

namespace Lirra.Tests.Teaching;

/// <summary>Lessons in the real game, from a fresh profile: followed, left midway, skipped.</summary>
public class LessonTests : GameTest
{
    /// <summary>Levels that teach on their board.</summary>
    public static TheoryData<int> Levels => [1, 2, 6, 7, 10, 11, 15, 23, 30, 35, 44, 65, 69, 95, 125, 155, 168, 185, 190, 205, 215, 234, 245, 253, 275, 305, 320, 335, 365];

    /// <summary>By the number of its file, also while earlier levels are missing.</summary>
    static void EnterLevel(int number)
    {
        var level = LevelFile.Load(Assets.Files("levels", "*.json").Single(path => int.TryParse(Path.GetFileName(path).Split('-')[0], out var own) && own == number));
        Profile.CurrentLevel = level.levelNumber = number;
        LevelProfileUtils.SetCustomCurrent(level);
        LocationsAssistant.main.LoadLevel(0);
        WaitUntil(() => Game.Tutorial.IsActive(), $"level {number} teaches");
    }

    static void AssertFree()
    {
        Assert.False(Game.Tutorial.IsActive());
        Assert.True(ControlAssistant.main.InputEnabled);
        Frames(20);
        Assert.Null(GameObject.Find("TutorialMask"));
        Assert.Null(GameObject.Find("HintHand"));
        Assert.False(UIAssistant.main.IsPanelVisible(PageType.TutorialPopup, PageType.SmoothHole, PageType.SkipTutor));
        Assert.All(UIAssistant.main.Panels.SelectMany(static panel => panel.Object.GetAllBelow<KelvoButton>()), static button => Assert.True(button.IsInteractable, button.Object.Path));
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void AFollowedLessonEndsAndNeverComesAgain(int number) => Follow(number, 720, 1280);

    [Theory]
    [MemberData(nameof(Levels))]
    public void ALessonFitsAWideScreen(int number) => Follow(number, 1280, 720);

    static void Follow(int number, int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap(needsLessons: true);
        EnterLevel(number);
        var pupil = new Pupil(reading: TakesPictures ? 75 : 10);
        for (var frame = 0; Game.Tutorial.IsActive(); frame++)
        {
            Assert.True(frame < 60 * 30, "the lesson goes on for ever");
            if (frame % 35 == 34 && frame > 80)
                TakePicture($"lesson-{number:000}-{frame / 35}");
            pupil.Act();
            Frames(1);
        }
        AssertFree();
        Assert.True(Profile.IsTutorialDone($"Level{number:0000}"));
    }
}
