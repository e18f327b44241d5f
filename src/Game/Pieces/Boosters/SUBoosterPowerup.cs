namespace Lirra.Game;

/// <summary>Turns plain pieces into special ones.</summary>
public sealed class SUBoosterPowerup : SUBoosterBase
{
    /// <summary>Seconds from one new piece to the next.</summary>
    const float Apart = .25f;

    /// <summary>When the last piece came: each has its moment, also with several boosters.</summary>
    static float lastSpawn;

    public string powerupName = "";

    int2? predefinedCoord;

    public override bool PredefineTarget()
    {
        predefinedCoord = Field.FindCoordForPowerup();
        if (predefinedCoord is not { } coord)
            return false;
        if (Slot.GetSlot(coord) is { } slot)
            targetPosition = slot.Object.Position;
        return true;
    }

    public override void SpawnBooster() => StartRoutine(Spawn());

    IEnumerator Spawn()
    {
        var session = SessionAssistant.main;
        for (var count = total; count >= 1; count--)
        {
            // One that was thrown has its place, and its moment too. None comes where the cat strikes: it would be gone at once.
            while (MUBoosterCheshire.IsStriking || predefinedCoord == null && MathF.Abs(Clock.Now - lastSpawn) < Apart)
                yield return null;
            // Another may have been thrown to the same piece.
            var coord = predefinedCoord is { } aimed && Slot.GetSlot(aimed)?.chip?.logic is SimpleChip ? aimed : Field.FindCoordForPowerup();
            while (coord == null)
            {
                yield return Utils.WaitFor(session.CanIWait, 0);
                coord = Field.FindCoordForPowerup();
            }
            predefinedCoord = null;
            lastSpawn = Clock.Now;
            // For this one piece only: while it is set, new pieces come in all colours, also those that the level hasn't.
            session.bonusBoosterCreation = true;
            var piece = FieldAssistant.main.currentField?.AddPowerup(coord.Value, powerupName);
            session.bonusBoosterCreation = false;
            if (piece?.slot is { } slot)
            {
                AudioAssistant.main.Shot("BonusBoosterCreate");
                PlaySpawnEffect(slot.Object);
            }
            session.EventCounter();
            yield return Wait.Seconds(Apart);
        }
        Object.Destroy();
    }
}
