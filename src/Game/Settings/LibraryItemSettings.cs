/*
 * Ties a kind of settings object to components implementing ILibraryItemSettings.
 */
namespace VazuZududuv;

public class LibraryItemSettings : SettingsObject<ILibraryItemSettings>;
