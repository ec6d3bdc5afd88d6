namespace VazuZududuv;

/// <summary>What waits for the player in the clan, for the badges.</summary>
public static class ClanNews
{
    /// <summary>The server isn't told what was read, so this computer remembers it.</summary>
    const string LastReadKey = "ClanChatLastRead";

    public static int Count() => Unread() + JoinRequests();

    /// <summary>Counts the requests to join that the player may answer.</summary>
    public static int JoinRequests() =>
        Game.Server.Clans.TryGetCurrentMember(out var member) && member.Role is { AcceptMembership: true } ? Game.Server.Clans.Queries.Count : 0;

    /// <summary>What the others have written or asked for since the player last saw the chat. The line that he read last may be gone with its writer.</summary>
    public static int Unread()
    {
        var chat = Game.Server.Chat.ClanMessages;
        var (messages, lastRead, count) = (chat.Messages, Preferences.GetInt(LastReadKey, 0), 0);

        // Each server counts its lines from 1. One that this server hasn't come to yet was read on another.
        if (chat.NewestID > 0 && lastRead > (int)chat.NewestID)
            Preferences.Set(LastReadKey, lastRead = 0);
        for (var i = messages.Count - 1; i >= 0 && (int)messages[i].ID > lastRead; i--)
            if (messages[i].UserID != Game.Server.UserId && !ClansDialogChatItem.IsNotice(messages[i]) && ClansDialog.ChatAllFilter(messages[i]))
                count++;
        return count;
    }

    public static void MarkRead()
    {
        if (Game.Server.Chat.ClanMessages.Messages is [.., var last] && Preferences.GetInt(LastReadKey, 0) != (int)last.ID)
            Preferences.Set(LastReadKey, (int)last.ID);
    }
}
