/*
 * Entering the secret pays out its gift once: the rewarded flag in SecretData both reports the
 * secret as done and blocks a second payout.
 */
namespace Lirra.Game;

/// <summary>Something for whoever finds it, once.</summary>
public sealed class SecretGift(SecretProperties properties) : ISecretEntity(properties)
{
    public override bool IsValid => !RewardUtils.IsEmpty(Properties.gift.reward);
    public override bool IsDone => SecretData.rewarded;

    public override void EnterSecret()
    {
        if (IsDone)
            return;
        // Set before the push, so a repeated entry finds IsDone true and returns.
        SecretData.rewarded = true;
        ServiceAssistant.main.PushReward(new(Properties.gift.reward)
        {
            uiType = SharedReward.UIType.BonusPopup, bonusesTitleType = BonusesPopup.Title.SecretGift, SourceType = "secret", SourceData = Properties.name,
        }, forcePresent: true);
        ProfileAssistant.main.SaveUserInventory();
    }
}
