namespace Lirra.Game;

/// <summary>Things to collect for the characters of the map.</summary>
public sealed class Quests : IMechanic
{
    public enum QuestState { Idle = 0, Active = 1, Complete = 2, Reward = 3 }

    /// <summary>The thing that the last won level brought, or null.</summary>
    public QuestItem? GetQuestItemReward() => null;

    public sealed class QuestItem
    {
        /// <summary>The template with its <see cref="QuestItemView"/>.</summary>
        public GameObject? prefabUi;
    }
}
