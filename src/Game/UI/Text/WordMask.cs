using System.Globalization;

namespace Lirra.Game;

/// <summary>Shows objects while a live text has a certain value, and others while it has not.</summary>
public sealed class WordMask : Component
{
    public enum ComparisonOperator
    {
        Less = 0,
        Greater = 1,
        Equal = 2,
        EqualLess = 3,
        EqualGreater = 4,
    }

    public enum ValueType
    {
        String = 0,
        Decimal = 1,
        Bool = 2,
    }

    public UIWords.Keys UIkeyID;

    /// <summary>For decimals only; texts and truth values must be equal.</summary>
    public ComparisonOperator mustBe;

    public ValueType valueType;
    public string stringValue = "";
    public float floatValue;
    public bool boolValue;

    /// <summary>The object's own children come and go; the lists are not used.</summary>
    public bool trackChildren;

    public List<GameObject> trackingList = [], elseList = [];

    string value = "";

    protected override void OnEnable()
    {
        UIWords.main.AttachListener(UIkeyID, Refresh);
        Refresh();
    }

    protected override void OnDisable() => UIWords.main.DetachListener(UIkeyID, Refresh);

    protected override void OnFocus(bool focused)
    {
        if (focused)
            Refresh();
    }

    /// <summary>What was fired may be another number than the live text shows, so that is asked again.</summary>
    public void Refresh(string text)
    {
        value = text;
        Refresh();
    }

    public void Refresh()
    {
        value = UIWords.main.Get(UIkeyID);
        SetVisible(valueType switch
        {
            ValueType.String => value == stringValue,
            ValueType.Bool => bool.TryParse(value, out var truth) && truth == boolValue,
            _ => float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && Compare(number),
        });
    }

    bool Compare(float number) => mustBe switch
    {
        ComparisonOperator.Less => number < floatValue,
        ComparisonOperator.Greater => number > floatValue,
        ComparisonOperator.Equal => number == floatValue,
        ComparisonOperator.EqualLess => number <= floatValue,
        _ => number >= floatValue,
    };

    public void SetVisible(bool visible) => Masked.SetVisible(Object, visible, trackChildren, trackingList, elseList);
}
