using System.Net.NetworkInformation;

namespace Valdrix;

/// <summary>Whether the device is in any network. The system takes milliseconds to tell, so frames get its last answer.</summary>
sealed class DeviceNetwork
{
    /// <summary>Milliseconds after which it is asked again.</summary>
    const int Period = 2000;

    volatile bool _isAvailable = NetworkInterface.GetIsNetworkAvailable();
    long _asked = Environment.TickCount64;

    public bool IsAvailable()
    {
        if (Environment.TickCount64 - _asked > Period)
        {
            _asked = Environment.TickCount64;
            ThreadPool.UnsafeQueueUserWorkItem(static network => network._isAvailable = NetworkInterface.GetIsNetworkAvailable(), this, preferLocal: false);
        }
        return _isAvailable;
    }
}
