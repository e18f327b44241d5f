namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes it here.
public class SpriteStretch : Component;
public class LinearAnimatior : Component;
