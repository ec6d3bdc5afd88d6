/*
 * Ties a kind of settings object to the components that implement IFriendSettings.
 */
namespace VazuZududuv;

public class FriendSettings : SettingsObject<IFriendSettings>;
