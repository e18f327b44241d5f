/*
 * Plays letter animations on a Label and reads the letters' scale or offset after a set number of
 * frames. Each test adds an animation to the label's list and starts it by its index. The count of
 * AnimationEnded tells an animation that ended from one that was reset.
 */
namespace Lirra.Tests.Runtime;

public class LabelTests : InterfaceTest
{
    [Fact]
    public void LettersComeOneAfterTheOtherAndTellWhenAllAreThere()
    {
        var label = Area<Label>("Praise", 0, 0, 600, 100);
        label.Text = "Sweet!";
        label.animations.Add(new() { clip = "PumpShow", apart = 2 });
        var ended = 0;
        label.AnimationEnded += () => ended++;
        float Scale(int letter) => MathF.Round(label.Letters[letter].Scale.X, 2);

        label.PlayAnimation(0, delay: 0.1f);
        Assert.Equal((0f, 0f, true), (Scale(0), Scale(5), label.IsAnimating));
        // Three frames go by for the delay and five for the animation. Letters start 2 frames
        // apart, so letter 5 would start 10 frames after the first and is still at 0.
        Frames(3 + 5);
        Assert.Equal(1.25f, Scale(0));
        Assert.True(Scale(1) is > 0.5f and < 1.25f);
        Assert.Equal(0, Scale(5));
        label.Text = "Sweeter";                       // set anew, they go on where they were
        Frames(1);
        Assert.Equal(0, Scale(6));
        Frames(30);
        Assert.Equal((1f, 1, false), (Scale(6), ended, label.IsAnimating));

        label.PlayAnimation();
        // A reset shows the letters at full size without raising the event; EndAnimation below
        // does the same but raises it.
        label.ResetAnimation();
        Frames(60);
        Assert.Equal((1f, 1, false), (Scale(0), ended, label.IsAnimating));
        label.PlayAnimation();
        label.EndAnimation();
        Assert.Equal((1f, 2, false), (Scale(5), ended, label.IsAnimating));
        // The list holds one animation, so index 7 starts nothing and doesn't throw.
        label.PlayAnimation(7);
        Assert.False(label.IsAnimating);
    }

    [Fact]
    public void LettersFlyInFromAPoint()
    {
        var label = Area<Label>("Quest", 0, 0, 600, 100);
        label.Text = "New";
        label.animations.Add(new() { from = new(-200, -300), flight = 10 });
        label.PlayAnimation();
        Frames(0);
        // The starting point is shared but the letters' places differ, so each letter needs an
        // offset of its own.
        Assert.All(label.Letters.ToArray(), letter => Assert.Equal(new Vector2(-200, -300), letter.Position + letter.Offset));
        Frames(30);
        Assert.All(label.Letters.ToArray(), letter => Assert.Equal(Vector2.Zero, letter.Offset));
    }
}
