namespace Lirra.Runtime;

// Of a large picture seen from close by, only what is in view is drawn finely.
public sealed partial class Painter
{
    /// <summary>From the screen's middle, in halves of the screen: squares are asked for before they come into view.</summary>
    const float Ahead = 1.3f;

    void DrawSquares(in Brush whole, Sprite sprite, float density)
    {
        var shown = sprite.SquareDensity(density);
        if (!HasSquares(whole, sprite, shown, areWanted: true))
            // The camera comes nearer or goes away: the last ones serve on until all new ones are there.
            foreach (var last in (ReadOnlySpan<float>)[sprite.SquareDensity(density, -1), sprite.SquareDensity(density, 1)])
                if (HasSquares(whole, sprite, last, areWanted: false))
                {
                    shown = last;
                    break;
                }
        var places = new Squares(sprite, shown);
        for (var i = 0; i < places.Count; i++)
        {
            var (from, to) = places.Share(i);
            var (low, high) = (whole.Shape.Low + whole.Shape.Size * from, whole.Shape.Low + whole.Shape.Size * to);
            Add(new(whole.ToWorld, whole.Color, sprite.FindSquare(shown, places[i]) ?? whole.Raster, whole.Shape), low, high, from, to);
        }
    }

    /// <summary>Whether all squares in view are there.</summary>
    bool HasSquares(in Brush whole, Sprite sprite, float density, bool areWanted)
    {
        var places = new Squares(sprite, density);
        var areThere = true;
        for (var i = 0; i < places.Count; i++)
            if (IsInView(whole, places.Share(i)) && sprite.FindSquare(density, places[i]) == null)
            {
                areThere = false;
                if (!areWanted)
                    break;
                sprite.RequestSquare(density, places[i]);
            }
        return areThere;
    }

    /// <param name="part">shares of the picture from its lower left corner</param>
    bool IsInView(in Brush whole, (Vector2 Low, Vector2 High) part)
    {
        ref readonly var shape = ref whole.Shape;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var corner = 0; corner < 4; corner++)
        {
            var spot = new Vector2((corner & 1) == 0 ? part.Low.X : part.High.X, (corner & 2) == 0 ? part.Low.Y : part.High.Y);
            if (shape.FlipX) spot.X = 1 - spot.X;
            if (shape.FlipY) spot.Y = 1 - spot.Y;
            var seen = Vector4.Transform(Vector3.Transform(new(shape.Low + shape.Size * spot, 0), whole.ToWorld), ToScreen);
            if (seen.W < 1e-4f)
                return true;                        // beside or behind a perspective camera
            var at = new Vector2(seen.X, seen.Y) / seen.W;
            (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
        }
        return low.X < Ahead && low.Y < Ahead && high.X > -Ahead && high.Y > -Ahead;
    }

    /// <summary>The places of a picture's squares at one density.</summary>
    readonly struct Squares
    {
        const int Side = 1024;

        readonly int width, height, columns;

        public Squares(Sprite sprite, float density)
        {
            (width, height) = SpritePixels.SizeOf(sprite, density);
            columns = (width + Side - 1) / Side;
            Count = columns * ((height + Side - 1) / Side);
        }

        public int Count { get; }

        /// <summary>Pixels from the picture's lower left corner.</summary>
        public Area this[int number]
        {
            get
            {
                var (left, bottom) = (number % columns * Side, number / columns * Side);
                return new(left, bottom, Math.Min(left + Side, width), Math.Min(bottom + Side, height));
            }
        }

        /// <summary>The same from 0 to 1.</summary>
        public (Vector2 Low, Vector2 High) Share(int number)
        {
            var place = this[number];
            var size = new Vector2(width, height);
            return (new Vector2(place.Left, place.Bottom) / size, new Vector2(place.Right, place.Top) / size);
        }
    }
}
