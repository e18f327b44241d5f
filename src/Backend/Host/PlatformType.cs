namespace KelvoDeskSDK;

public enum PlatformType { Unknown = 0, Windows = 1, MacOS = 2, Linux = 3, Android = 4, iOS = 5, WinPhone = 6, Amazon = 7 }
