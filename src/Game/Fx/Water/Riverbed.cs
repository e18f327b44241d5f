using System.Globalization;

namespace Lirra.Game;

/// <summary>Cuts the picture beside it to what lies between a river's banks, or each wave would draw the empty corners anew.</summary>
public sealed class Riverbed : Component
{
    /// <summary>Down the river, "32,113,216 80,75,216": a height in the picture with its left and its right bank, in the picture's units from its upper left corner.</summary>
    public string banks = "";

    protected override void OnCreate()
    {
        if (Get<MeshView>() is not { Sprite: { } picture } view)
            return;
        var (uvs, triangles) = (new List<Vector2>(), new List<int>());
        foreach (var bank in banks.Split(' '))
        {
            var (at, last) = (Array.ConvertAll(bank.Split(','), static number => float.Parse(number, CultureInfo.InvariantCulture)), uvs.Count - 2);
            uvs.AddRange([new Vector2(at[1], picture.Pixels.Y - at[0]) / picture.Pixels, new Vector2(at[2], picture.Pixels.Y - at[0]) / picture.Pixels]);
            if (last >= 0)
                triangles.AddRange([last, last + 1, last + 2, last + 1, last + 3, last + 2]);
        }
        view.Mesh = new() { Name = "Riverbed" };
        view.Mesh.Set([.. uvs.Select(at => new Vector3((at - picture.Pivot) * picture.Size, 0))], [.. uvs], [], [.. triangles]);
    }
}
