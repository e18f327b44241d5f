using System.Text;
using System.Text.Json;
using com.kelvo.gameserver.protobuf;

namespace Lirra.Server;

/// <summary>
/// What players are told at a login, from schedule.json: events by days, letters from support, variants of tests, news of a version.
/// The file is read anew each time, so it can be changed while the game runs.
/// </summary>
public static class Schedule
{
    sealed record Text(List<Event>? GameEvents, List<Letter>? Support, List<Test>? AbTests, Update? AppUpdate);

    /// <param name="First">the day on which it opens for the first time</param>
    /// <param name="Open">days on which it may start</param>
    /// <param name="Every">days from one opening to the next; 0 for one alone</param>
    sealed record Event(string GameId, Condition? Condition, int Announce, int Active, int Finish, int First, int Open, int Every);

    sealed record Condition(string Type, string Parameter = "", bool Not = false);

    /// <param name="Message">&lt;en&gt;text&lt;/en&gt;&lt;inventory&gt;gold:100&lt;/inventory&gt;</param>
    sealed record Letter(string Id, string Message);

    sealed record Test(string TestId, string VariantId, string Parameter = "");

    sealed record Update(string Version, string Description = "", string Reward = "");

    static readonly JsonSerializerOptions format = new() { PropertyNameCaseInsensitive = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <param name="folder">its schedule.json counts, else the one that comes with the server</param>
    /// <param name="day">since the first day</param>
    public static GenericPackage Read(string folder, int day)
    {
        var own = Path.Combine(folder, "schedule.json");
        var text = JsonSerializer.Deserialize<Text>(File.ReadAllBytes(File.Exists(own) ? own : Path.Combine(AppContext.BaseDirectory, "schedule.json")), format);
        var package = new GenericPackage();
        foreach (var item in text?.GameEvents ?? [])
            package.GameEvents.Add(Plan(item, day));
        foreach (var letter in text?.Support ?? [])
            package.Support.Add(new SupportPackage { Id = letter.Id, Message = Convert.ToBase64String(Encoding.UTF8.GetBytes(letter.Message)) });
        foreach (var test in text?.AbTests ?? [])
            package.AbTests.Add(new ABTestPackage { TestId = test.TestId, VariantId = test.VariantId, Parameter = test.Parameter });
        if (text?.AppUpdate is { } update)
            package.AppUpdate = new() { Version = update.Version, Description = update.Description, Reward = update.Reward };
        return package;
    }

    static GameEventPackage Plan(Event item, int day)
    {
        var round = day < item.First ? -1 : item.Every > 0 ? (day - item.First) / item.Every : 0;
        var opening = item.First + Math.Max(round, 0) * item.Every;
        return new()
        {
            GameId = item.GameId,
            State = round >= 0 && day < opening + item.Open ? GameEventStateProto.On : GameEventStateProto.Off,
            Condition = item.Condition is { } condition
                ? new() { Type = Enum.Parse<ConditionTypeProto>(condition.Type), Parameter = condition.Parameter, Not = condition.Not } : null,
            Announce = item.Announce,
            Active = item.Active,
            Finish = item.Finish,
            ActivationDate = opening + 1,
        };
    }
}
