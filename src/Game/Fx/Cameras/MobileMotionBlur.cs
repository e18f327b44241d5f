namespace Lirra.Game;

/// <summary>Smears a camera's picture along its movement since the last frame; what stands still stays sharp.</summary>
public class MobileMotionBlur : Component
{
    static readonly int currentPrevString = MaterialValues.Id("_CurrentToPreviousViewProjectionMatrix"), distanceString = MaterialValues.Id("_Distance"),
        blurTexString = MaterialValues.Id("_BlurTex"), maskTexString = MaterialValues.Id("_MaskTex");

    /// <summary>Share of the movement that is smeared; 0: none.</summary>
    [Range(0f, 1f)] public float Distance;

    /// <summary>The smeared picture has so many times fewer pixels each way.</summary>
    [Range(1, 4)] public int FastFilter = 4;

    public Material? motionBlurMaterial;

    /// <summary>Where it is white, the picture may be smeared; none: everywhere.</summary>
    public Sprite? mask;

    Camera cam = null!;
    Matrix4x4 previousViewProjection;

    protected virtual Matrix4x4 ViewProjection => cam.ToCamera * cam.Projection;

    protected override void OnCreate()
    {
        cam = Get<Camera>()!;
        motionBlurMaterial ??= Material.Find("FX/MotionBlur");
    }

    protected override void OnEnable()
    {
        Material.Globals.SetTexture(maskTexString, mask == null ? null : Texture.Of(mask));
        previousViewProjection = ViewProjection;
        cam.Rendered += Blur;
    }

    protected override void OnDisable() => cam.Rendered -= Blur;

    void Blur(ImageStep image)
    {
        var now = ViewProjection;
        Matrix4x4.Invert(now, out var back);
        motionBlurMaterial!.SetMatrix(currentPrevString, back * previousViewProjection);
        motionBlurMaterial.SetFloat(distanceString, 1 - Distance);
        previousViewProjection = now;
        var blurred = image.Temporary(Screen.Width / FastFilter, Screen.Height / FastFilter);
        image.Draw(image.Source, blurred, motionBlurMaterial, pass: 0);
        motionBlurMaterial.SetTexture(blurTexString, blurred);
        image.Draw(image.Source, null, motionBlurMaterial, pass: 1);
        motionBlurMaterial.SetTexture(blurTexString, null);
    }
}

/// <summary>The same for a thing's movement before the camera, such as a ground that turns below it.</summary>
public sealed class MobileMotionBlurCustom : MobileMotionBlur
{
    public GameObject custom = null!;

    protected override Matrix4x4 ViewProjection => custom.ToWorld * base.ViewProjection;
}
