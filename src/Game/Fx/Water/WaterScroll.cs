namespace Lirra.Game;

/// <summary>Makes the picture beside it water that flows: bent by small waves, with lights on their crests.</summary>
public sealed class WaterScroll : MaterialEffect
{
    static readonly int _velocityX = MaterialValues.Id("_VelocityX"), _velocityY = MaterialValues.Id("_VelocityY"),
        _waterColorId = MaterialValues.Id("_WaterColor"), _momentId = MaterialValues.Id("_Moment"), _specularId = MaterialValues.Id("_Specular"),
        _colorId = MaterialValues.Id("_Color"), _intensityId = MaterialValues.Id("_Intensity");

    /// <summary>Pictures a second: as many as slow water needs, and an even share of the frames of a calm moment.</summary>
    const float Rate = 10;

    protected override string Usual => "Water/Scroll";

    [Authored] public Vector2 scrollSpeed { get; set => Change(ref field, value); }

    /// <summary>How far the waves bend the picture, as a share of its size.</summary>
    [Authored] public float refraction { get; set => Change(ref field, value); } = 0.02f;

    [Authored] public Color waterColor { get; set => Change(ref field, value); } = new(0, 0, 1);

    /// <summary>Light on the crests.</summary>
    [Authored] public float specular { get; set => Change(ref field, value); }

    [Authored] public Color color { get; set => Change(ref field, value); } = Color.White;

    void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (IsActiveAndEnabled)
            Refresh();
    }

    protected override void Step() => Picture?.Values.SetFloat(_momentId, MathF.Floor(Clock.Now * Rate) / Rate);

    public override void Refresh()
    {
        if (Picture?.Values is not { } values)
            return;
        values.SetFloat(_velocityX, scrollSpeed.X);
        values.SetFloat(_velocityY, scrollSpeed.Y);
        values.SetColor(_waterColorId, waterColor);
        values.SetFloat(_specularId, specular);
        values.SetColor(_colorId, color);
        values.SetFloat(_intensityId, refraction);
    }
}
