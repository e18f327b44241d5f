namespace Lirra.Game;

/// <summary>A booster chosen before the level. It acts once, when the board has opened and rests.</summary>
public abstract class SUBoosterBase : InventoryObject
{
    /// <summary>Item ids for the next level, in the order of choice.</summary>
    public static readonly List<string> bag = [];

    /// <summary>What the running level was given.</summary>
    public static readonly List<GameObject> usedBoosters = [];

    /// <summary>How many moves or pieces one booster brings.</summary>
    public int total = 1;

    /// <summary>Otherwise it waits to be thrown.</summary>
    public bool autospawn = true;

    public ParticleView? spawnEffect;

    /// <summary>Where it lands, in the world.</summary>
    public Vector3 targetPosition { get; set; }

    /// <summary>Moves are not reported when they are spent.</summary>
    protected virtual bool IsReported => true;

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>Boosters that are free for a time come along by themselves.</summary>
    public static void EquipMissingBoosters()
    {
        foreach (var item in Content.GetPrefabList<InventoryObject>(static item => item.unlimited && item.type != Type.Life))
            if (!bag.Contains(item.itemId) && Profile[item.itemId] >= 1)
                bag.Add(item.itemId);
    }

    /// <param name="parent">the field's folder; the boosters stand beside it</param>
    public static void Generate(GameObject parent)
    {
        usedBoosters.Clear();
        foreach (var id in bag.ToArray())
            if (Find(id) is { } item)
                usedBoosters.Add(item.Object.Copy());
    }

    public static void ClearUsedBoosters()
    {
        foreach (var booster in usedBoosters)
            if (booster.Exists())
                booster.Destroy();
        usedBoosters.Clear();
    }

    public static void ClearBag() => bag.Clear();

    public static void Activate(SUBoosterBase? booster, GameObject parent)
    {
        if (booster.Exists())
            booster.Object.Copy(parent);
    }

    /// <summary>Fixes where the booster will land.</summary>
    /// <returns>false when there is no place for it</returns>
    public virtual bool PredefineTarget() => true;

    public abstract void SpawnBooster();

    protected override void OnStart() => StartRoutine(StartBooster());

    protected virtual IEnumerator StartBooster()
    {
        // One that another throws is no item of the player's.
        if (itemId == "")
            yield break;
        PreSpawnBooster();
        yield return Utils.WaitFor(static () => !Tutorial.IsActive(), .1f);
        yield return Utils.WaitFor(SessionAssistant.main.CanIWait, 0);
        if (autospawn)
            SpawnBooster();
    }

    /// <summary>Takes the booster from the player, once: it leaves the bag in the same step.</summary>
    void PreSpawnBooster()
    {
        bag.Remove(itemId);
        if (unlimited)
            return;
        Profile[itemId]--;
        if (IsReported)
            MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Sink, itemId, 1,
                LevelStartPopup.WasLevelStart ? "level_start" : "level_restart", LevelProfileUtils.Current?.name ?? "");
        SessionAssistant.main.purchasedBoosters.Add(itemId);
    }

    protected void PlaySpawnEffect(GameObject parent)
    {
        if (spawnEffect.Exists())
            AnimationAssistant.main.PlayEffect(spawnEffect, parent);
    }

    protected void PlaySpawnEffect(Vector3 position)
    {
        if (spawnEffect.Exists())
            AnimationAssistant.main.PlayEffect(spawnEffect, position);
    }
}
