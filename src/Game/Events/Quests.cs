namespace Lirra.Game;

/// <summary>Things to collect for the characters of the map.</summary>
public sealed class Quests : IMechanic
{
    /// <summary>When the map's queue looks after a quest.</summary>
    public enum ProcessType { BeforeCutscene = 0, AfterCutscene = 1 }

    public enum QuestState { Idle = 0, Active = 1, Complete = 2, Reward = 3 }

    public bool IsBusy => false;

    public void ProcessQuests(ProcessType type) { }

    /// <summary>The thing that the last won level brought, or null.</summary>
    public QuestItem? GetQuestItemReward() => null;

    public sealed class QuestItem
    {
        /// <summary>The template with its <see cref="QuestItemView"/>.</summary>
        public GameObject? prefabUi;
    }
}
