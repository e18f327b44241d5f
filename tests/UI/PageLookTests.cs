/*
 * Shows the panels of the game one after another and measures the letters in them. LookEverywhere
 * goes through screens and languages, Look opens a panel and steps through what Views offers for
 * it, and Check notes what is wrong with its labels. Faults are gathered in one list and reported
 * together at the end, so a run shows more than the first. The scene is loaded once for a test, so
 * Look hides each panel again before the next one comes.
 */
using System.Text.RegularExpressions;

namespace Lirra.Tests.UI;

/// <summary>
/// Opens every page of the game as it is and looks for text that is cut off, too small or in the way of other text. With the
/// environment variable PICTURES set to a folder it also saves a picture of each there.
/// </summary>
public partial class PageLookTests : WorldTest
{
    /// <summary>Text may shrink to fit, but not below this share of its size.</summary>
    const float LeastShare = 0.6f;

    /// <summary>
    /// Three portrait and three landscape screens, from the almost square 4:3 to the long 21:9.
    /// </summary>
    static readonly (int Width, int Height)[] Screens = [(720, 1280), (1280, 720), (960, 1280), (1024, 768), (720, 1680), (1680, 720)];

    static string? Folder => Environment.GetEnvironmentVariable("PICTURES");

    [Fact]
    public void EveryTextOfEveryPageHasItsPlaceInEveryLanguageOnEveryScreen() => LookEverywhere(static (where, faults) =>
    {
        foreach (var panel in UIAssistant.main.Panels)
            Look(panel.Object, $"{panel.Object.Name} {where}", shown => Check(shown, panel.Object, faults));
    });

    [Fact]
    public void NoPageKeepsTheWordsOfTheLanguageBefore()
    {
        // The language is stored before the scene loads, so that the game starts in English.
        Preferences.SetText("Language", nameof(Language.English));
        Assets.LoadScene("Init");
        Frames(2);
        SubtitlesPopup.Show("", immediate: true);       // what is said in a scene is given to it each time
        var faults = new List<string>();
        // The first round checks nothing. It only has the pages filled with English words, which
        // the second round would find if they weren't replaced.
        LookAtAll(static (_, _) => { });
        // Russian is chosen because it has letters of its own: a Latin letter left on a page
        // points to English text.
        new LanguagesPanel().OnValueChanged(Language.Russian, isOn: true);
        LookAtAll((shown, panel) =>
        {
            foreach (var label in panel.GetAllBelow<Label>())
                if (LatinWord().IsMatch(label.Text.Replace(Folders.Data, "")) && label.GetAbove<LanguagesPanel>() == null)
                    faults.Add($"{shown}: '{label.Text}' of {label.Object.Path}");
        });
        Assert.True(faults.Count == 0, string.Join("\n", faults));

        static void LookAtAll(Action<string, GameObject> look)
        {
            foreach (var panel in UIAssistant.main.Panels)
                Look(panel.Object, panel.Object.Name, shown => look(shown, panel.Object));
        }
    }

    /// <summary>Not the sign in "x3".</summary>
    [GeneratedRegex(@"[A-Za-z](?!\d)")]
    private static partial Regex LatinWord();

    /// <param name="look">is told the screen and the language, and notes what is wrong there</param>
    static void LookEverywhere(Action<string, List<string>> look)
    {
        Assets.LoadScene("Init");
        Frames(2);
        var faults = new List<string>();
        foreach (var (width, height) in Screens)
        {
            Screen.Set(width, height);
            Frames(1);
            // The backdrop depends on the screen's size and orientation, so it is made again for
            // each screen, after the frame in which the new size takes effect.
            ShowEvening();
            foreach (var language in LocalizationAssistant.main.languages)
            {
                LocalizationAssistant.main.LearnLanguage(language);
                look($"{width}x{height} {language}", faults);
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>
    /// A panel named like a PageType is shown as a page, any other is just made visible. Each view
    /// is then shown, given 14 frames, looked at and saved.
    /// </summary>
    static void Look(GameObject panel, string name, Action<string> look)
    {
        // Offer buttons depend on level and conditions. These are lifted, also for inactive
        // buttons, so that their text gets checked too.
        foreach (var offer in panel.GetAllBelow<TeleButton>(inactive: true))
            (offer.minLevel, offer.condition) = (0, TeleButton.Condition.None);
        ProfileAssistant.main.local_profile["life"] = 3;
        if (Enum.TryParse<PageType>(panel.Name, out var page))
            UIAssistant.main.ShowPage(page, immediate: true);
        else
            UIAssistant.main.SetPanelVisible(panel.Name, visible: true, immediate: true);
        foreach (var view in Views(panel))
        {
            view.Show();
            Frames(14);
            var shown = $"{name} {view.Name}".Trim();
            look(shown);
            SavePicture(shown);
        }
        // Both ways of hiding are used, however the panel was shown. For a name that isn't a page,
        // TryParse has left the default value in page.
        UIAssistant.main.HidePage(page, immediate: true);
        UIAssistant.main.SetPanelVisible(panel.Name, visible: false, immediate: true);
    }

    /// <summary>
    /// Spaces become hyphens: "Store 720x1280 English All" is saved as
    /// Store-720x1280-English-All.png.
    /// </summary>
    static void SavePicture(string name)
    {
        if (Folder == null)
            return;
        Directory.CreateDirectory(Folder);
        Offscreen.Save(Path.Combine(Folder, name.Replace(' ', '-') + ".png"));
    }

    /// <summary>A page as it opens, and what else it can show.</summary>
    static IEnumerable<(string Name, Action Show)> Views(GameObject panel)
    {
        // The kind of panel is told by the component on it, and the first match decides. Skip(1)
        // leaves out the message with the lowest value. The page is hidden before each message so
        // that it opens anew.
        if (panel.Get<WarningPopup>() != null)
            return Enum.GetValues<WarningPopup.Message>().Skip(1).Select(message => (message.ToString(), new Action(() =>
            {
                UIAssistant.main.HidePage(PageType.WarningPopup, immediate: true);
                WarningPopup.Show(message, null);
            })));
        // Only offers that belong to this page are shown, each while it runs and while it ends. A
        // page without any offers has no views, so Look opens and hides it without a check.
        if (panel.Get<OfferBaseUI>() != null)
            return from offer in MechanicsAssistant.main.offers.offers
                   where offer.pageType.ToString() == panel.Name
                   from state in new[] { ActivityState.Active, ActivityState.Finishing }
                   select ($"{offer.Guid} {state}", Opening(panel, () =>
                   {
                       offer.activityParameters.State = state;
                       offer.activityParameters.Duration = 37 * 3600;
                       OfferBaseUI.Show(offer, isMissclickClose: true);
                   }));
        // Items that cost gold are shown on the page BuyItemM3 alone; another page with this
        // component has no views.
        if (panel.Get<ItemBuyPopup>() != null)
            return Content.GetPrefabList<InventoryObject>(item => item is { costGold: > 0 } && panel.Name == nameof(PageType.BuyItemM3))
                .Select(item => (item.itemId, Opening(panel, () => ItemBuyPopup.Show(item, null))));
        if (panel.Get<UserProfilePopup>() != null)
            return [("", Opening(panel, static () => UserProfilePopup.ShowUserProfilePopup(UserProfileUtils.GetDefaultProfile(), null)))];
        if (panel.Get<PracticeStorePopup>() != null)
            return MechanicsAssistant.main.store.iaps.Select(product => (product.id, Opening(panel, () => PracticeStorePopup.Show(product, static _ => { }))));
        if (panel.Get<Store>() != null)
            return [("", static () => { }), ("All", () =>
            {
                // The full list is given 40 frames, more than the usual 14, to unfold.
                panel.GetBelow<StoreOrientation>()!.ShowFullList();
                Frames(40);
            })];
        if (panel.Get<BubblePopup>() != null)
            return [("", () => BubblePopup.ShowMessage(new LocalizedString("warning_no_space").GetLocalizedString()))];
        // One view for each tab, then the default tab with its toggles set. They are set without
        // callbacks, so that only the look of the toggles is changed.
        if (panel.Get<SettingsPopup>() is { } settings)
            return [
                .. settings.panels.Select(one => (one.Object.Name, new Action(() => settings.SwitchPanel(one)))),
                ("Off", () =>
                {
                    settings.SwitchDefaultPanel();
                    foreach (var toggle in panel.GetAllBelow<KelvoToggle>())
                        toggle.Set(true, sendCallback: false);
                }),
            ];
        // The loader is shown in each layout but the first of the enum, then once for each hint
        // with the other hints switched off.
        if (panel.Get<GameLoader>() != null)
            return [
                .. Enum.GetValues<GameLoader.LoaderType>().Skip(1).Select(layout => (layout.ToString(), new Action(() => ShowLoader(layout)))),
                .. panel.Child("MatchHints")!.Children.Select(hint => (hint.Name, new Action(() =>
                {
                    // The hint is chosen after the loader is shown, so that this choice is the one
                    // that stays.
                    ShowLoader(GameLoader.LoaderType.Match3);
                    foreach (var other in panel.Child("MatchHints")!.Children)
                        other.IsActive = other == hint;
                }))),
            ];
        if (panel.Get<SettingsPanel>() is { } gear)
            return [("", static () => { }), ("Open", () => gear.IsOpened = true)];
        // Any other panel has one view without a name, just as it opened.
        return [("", static () => { })];
    }

    /// <summary>The window anew, with something else to show.</summary>
    static Action Opening(GameObject panel, Action open) => () =>
    {
        // The window is hidden in both ways and given two frames to go, so that open meets a
        // closed window and not the one from the view before.
        if (Enum.TryParse<PageType>(panel.Name, out var page))
            UIAssistant.main.HidePage(page, immediate: true);
        UIAssistant.main.SetPanelVisible(panel.Name, visible: false, immediate: true);
        Frames(2);
        open();
        Frames(20);
    };

    static void ShowLoader(GameLoader.LoaderType layout)
    {
        // The name is a phrase key that the language tables have, and a progress of 0.6 shows the
        // bar partly filled.
        GameLoader.SetLocationInfo(new() { displayName = "settings_title" });
        GameLoader.ShowLoader(layout);
        GameLoader.UpdateProgress(0.6f);
    }

    /// <summary>
    /// Being cut off is judged in the label's own coordinates. Leaving the screen, lying over other
    /// text and touching controls are judged in those of the root canvas, where different objects
    /// can be compared.
    /// </summary>
    static void Check(string name, GameObject panel, List<string> faults)
    {
        // Holds the labels already passed, so that each pair is compared once and no label with
        // itself.
        var seen = new List<(Label Label, Rect Area)>();
        foreach (var label in panel.GetAllBelow<Label>())
        {
            if (label.Text.Trim() == "")
                continue;
            var (used, size) = Measure(label);
            var shown = $"{name}: '{label.Text.ReplaceLineEndings(" ")}' of {label.Object.Path}";
            if (!Contains(label.Rect, used))
                faults.Add($"{shown} is cut off: {used.Size} in {label.Rect.Size}");
            // A label of size 40 may shrink to 24, as 40 * 0.6 = 24; below that it is a fault.
            if (size < label.FontSize * LeastShare)
                faults.Add($"{shown} is set in {size:0} instead of {label.FontSize:0}");
            var canvas = label.Canvas!.Root.Object;
            var area = new Rect(Place(used.Min), Place(used.Max) - Place(used.Min));
            // Inside a scroll view or a carousel text may lie off the screen, as the player can
            // bring it in.
            if (!Contains(canvas.Box!.Rect, area) && label.GetAbove<ScrollView>() == null && label.GetAbove<ScrollCarousel>() == null)
                faults.Add($"{shown} leaves the screen");
            foreach (var other in seen)
                if (Overlap(area, other.Area))
                    faults.Add($"{shown} lies over '{other.Label.Text}'");
            seen.Add((label, area));
            foreach (var control in panel.GetAllBelow<Selectable>())
                if (!label.Object.IsWithin(control.Object) && Overlap(area, Inset(Seen(control.Object))))
                    faults.Add($"{shown} touches the control {control.Object.Name}");

            // What a list or a carousel around it leaves of it.
            Rect Seen(GameObject control)
            {
                // Starts with the whole control and cuts it to the box of each clipping parent, so
                // that parts scrolled out of sight don't count as touched.
                var rect = control.Box!.Rect;
                var (min, max) = (Place(rect.Min, control), Place(rect.Max, control));
                for (var above = control.Parent; above != null; above = above.Parent)
                    if (above.Get<ClipBox>() != null)
                        (min, max) = (Vector2.Max(min, Place(above.Box!.Rect.Min, above)), Vector2.Min(max, Place(above.Box.Rect.Max, above)));
                return new(min, max - min);
            }

            Vector2 Place(Vector2 point, GameObject? of = null)
            {
                // Goes from the object's own space to the world and from there to the canvas.
                // Without a given object the point belongs to the label.
                var at = canvas.ToLocal(Vector3.Transform(new Vector3(point, 0), (of ?? label.Object).ToWorld));
                return new(at.X, at.Y);
            }
        }
    }

    /// <summary>
    /// Edges that only meet don't overlap: 0 to 10 and 10 to 20 are apart.
    /// </summary>
    static bool Overlap(Rect a, Rect b) => a.X < b.Max.X && b.X < a.Max.X && a.Y < b.Max.Y && b.Y < a.Max.Y;

    /// <summary>Pictures of controls have some air around them.</summary>
    static Rect Inset(Rect area) => new(area.Min + new Vector2(4), area.Size - new Vector2(8));

    /// <summary>Where the letters stand, from the baseline to the height of capitals, and the size that they are set in.</summary>
    static (Rect Used, float Size) Measure(Label label)
    {
        // The corners start at the opposite extremes, so the first letter sets both. Check skips
        // blank text, for which they would stay that way.
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        var size = 0f;
        foreach (ref var letter in label.Letters)
        {
            // Spaces leave no mark, so one at the end of a line can't make the text seem cut off.
            if (letter.Character == ' ')
                continue;
            size = letter.Size;
            min = Vector2.Min(min, letter.Position);
            // Capitals are taken to be 0.7 of the size high: a letter of size 40 on a baseline at
            // 0 reaches up to 28.
            max = Vector2.Max(max, letter.Position + new Vector2(letter.Advance, letter.Size * 0.7f));
        }
        return (new(min, max - min), size);
    }

    /// <summary>
    /// One unit of slack on each side keeps rounding from counting as a fault.
    /// </summary>
    static bool Contains(Rect area, Rect part)
        => part.X >= area.X - 1 && part.Y >= area.Y - 1 && part.Max.X <= area.Max.X + 1 && part.Max.Y <= area.Max.Y + 1;

    /// <summary>Something to be dimmed by the windows.</summary>
    static void ShowEvening()
    {
        // The backdrop matters only for pictures. The checks don't need it.
        if (Folder == null)
            return;
        GameObject.Find("Evening")?.DestroyNow();
        var evening = new GameObject("Evening").Add<SpriteView>();
        (evening.Sprite, evening.SortingLayer) = (Assets.Sprite(Screen.IsPortrait ? "board/bg-level" : "interface/level/bg-level-wide"), "Background");
        // The larger of the two ratios covers the whole view: a view of 8 by 14 and a sprite of 4
        // by 10 give 2 and 1.4, so the scale is 2. The 1 for the depth avoids a division by zero.
        var room = Camera.Main!.View.Size / new Vector3(evening.Sprite!.Size, 1);
        evening.Object.LocalScale = new(MathF.Max(room.X, room.Y));
    }

    public override void Dispose()
    {
        // The screen size is static, so the last one tried would stay for the tests that follow.
        Screen.Set(720, 1280);
        base.Dispose();
    }
}
