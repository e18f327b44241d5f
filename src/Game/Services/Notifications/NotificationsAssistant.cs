namespace Lirra.Game;

/// <summary>Plans the messages that call the player back.</summary>
public sealed class NotificationsAssistant : AssistantSingleton<NotificationsAssistant>;
