namespace VazuZududuv;

/// <summary>What waits for the player in the clan, for the badges.</summary>
public static class ClanNews
{
    /// <summary>Earlier versions noted only the number, and not on which server the player had read so far.</summary>
    const string OldKey = "ClanChatLastRead";

    [Lasting]
    static (string Player, string Key) _lastRead = ("", OldKey);

    /// <summary>The server isn't told what was read, so this computer remembers it. Each server has its own lines, and its own id for the player.</summary>
    static string LastReadKey
    {
        get
        {
            var player = Game.Server.SupportID;
            if (player.Length == 0 || player == _lastRead.Player)
                return _lastRead.Key;
            _lastRead = (player, $"{OldKey} {player}");
            if (!Preferences.Has(_lastRead.Key) && Preferences.GetInt(OldKey) is > 0 and var read)
            {
                Preferences.Set(_lastRead.Key, read);
                Preferences.Set(OldKey, 0);
            }
            return _lastRead.Key;
        }
    }

    public static int Count() => Unread() + JoinRequests();

    /// <summary>Counts the requests to join that the player may answer.</summary>
    public static int JoinRequests() =>
        Game.Server.Clans.TryGetCurrentMember(out var member) && member.Role is { AcceptMembership: true } ? Game.Server.Clans.Queries.Count : 0;

    /// <summary>What the others have written or asked for since the player last saw the chat. The line that he read last may be gone with its writer.</summary>
    public static int Unread()
    {
        var (messages, lastRead, count) = (Game.Server.Chat.ClanMessages.Messages, Preferences.GetInt(LastReadKey), 0);
        for (var i = messages.Count - 1; i >= 0 && (int)messages[i].ID > lastRead; i--)
            if (messages[i].UserID != Game.Server.UserId && !ClansDialogChatItem.IsNotice(messages[i]) && ClansDialog.ChatAllFilter(messages[i]))
                count++;
        return count;
    }

    public static void MarkRead()
    {
        if (Game.Server.Chat.ClanMessages.Messages is [.., var last] && Preferences.GetInt(LastReadKey) != (int)last.ID)
            Preferences.Set(LastReadKey, (int)last.ID);
    }
}
