/*
 * Names the states an ad placement can be in; one that is free without an ad counts as available,
 * too.
 */
namespace VazuZududuv;

public enum AdvertisingPlacementState { FreeWithoutAdvertising, Available, NotAvailableBySystem, NotAvailableByLevel, NotAvailableByCooldown }

public static class AdvertisingExtensions
{
    public static bool IsAvailable(this AdvertisingPlacementState state) => state is AdvertisingPlacementState.FreeWithoutAdvertising or AdvertisingPlacementState.Available;
}
