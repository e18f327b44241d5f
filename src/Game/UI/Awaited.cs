namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes it here.
public class BoxBounds2D : Component { public bool IsScreenPointerInBounds(Vector2 point) => false; }
public static class SecretLevel { public static LocalizedString titleString; }
