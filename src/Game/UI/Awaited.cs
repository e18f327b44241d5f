namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes it here.
public static class SecretLevel { public static LocalizedString titleString; }
