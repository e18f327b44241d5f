/*
 * Copies randomly picked prefabs into a box at varied intervals, moves each copy in a straight
 * line and destroys it when its time is over. Step does all of this: it emits when _nextEmission
 * is reached, sets the next moment, then goes through the elements that Emit has listed. Speed and
 * lifetime are drawn once per copy, so later changes to the fields reach only new ones.
 */
namespace Lirra.Game;

/// <summary>Lets objects drift out of its <see cref="BoxBounds2D"/>, and takes them away when their time is over.</summary>
public sealed class ObjectsSpawner : Component
{
    readonly record struct Element(GameObject Object, Vector3 velocity, float killTime);

    public GameObject[] prefabs = [];

    /// <summary>How many come, and how much that varies to either side.</summary>
    public float emmisionPerSecond = 1, emmisionPerSecondVariance;

    /// <summary>Seconds.</summary>
    public float lifeTime = 5, lifeTimeVariance;

    /// <summary>World units a second.</summary>
    public Vector3 velocity, velocityValiance;

    readonly List<Element> elements = [];
    float _nextEmission;
    BoxBounds2D _boxBounds = null!;

    protected override void OnCreate() => _boxBounds = Get<BoxBounds2D>()!;

    protected override void OnEnable() => ScheduleNext();

    /// <summary>
    /// The gap is the inverse of the varied rate: 4 a second with a variance of 1 gives 0.2 to 0.33
    /// seconds. A rate of 0 gives an endless gap.
    /// </summary>
    void ScheduleNext() => _nextEmission = Clock.Now + 1 / Vary(emmisionPerSecond, emmisionPerSecondVariance);

    static float Vary(float value, float variance) => value + Dice.Range(-variance, variance);

    protected override void Step()
    {
        if (Clock.Now >= _nextEmission)
        {
            if (prefabs.Length > 0)
                Emit();
            // Counted from now, so a long frame brings one object and does not make up for missed
            // ones.
            ScheduleNext();
        }
        // The index moves on only past elements that stay, because RemoveAt shifts the next one
        // into the same place.
        for (var i = 0; i < elements.Count;)
        {
            var element = elements[i];
            if (element.Object.Exists() && Clock.Now < element.killTime)
            {
                element.Object.Position += element.velocity * Clock.Delta;
                i++;
                continue;
            }
            if (element.Object.Exists())
                element.Object.Destroy();
            elements.RemoveAt(i);
        }
    }

    void Emit()
    {
        var made = prefabs[Dice.Range(0, prefabs.Length)].Copy(Object);
        var box = _boxBounds.bounds;
        made.Position = new(Dice.Range(box.Min.X, box.Max.X), Dice.Range(box.Min.Y, box.Max.Y), 0);
        elements.Add(new(made, new(Vary(velocity.X, velocityValiance.X), Vary(velocity.Y, velocityValiance.Y), Vary(velocity.Z, velocityValiance.Z)),
            Clock.Now + Vary(lifeTime, lifeTimeVariance)));
    }
}
