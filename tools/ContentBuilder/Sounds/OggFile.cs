using OggVorbisEncoder;

namespace ContentBuilder;

/// <summary>Writes stereo samples as Ogg Vorbis, which takes about an eighth of their room.</summary>
static class OggFile
{
    const int Channels = 2;
    const float Quality = 0.5f;

    /// <summary>Samples that the encoder gets at a time. It swallows as many at the start.</summary>
    const int Block = 1024;

    /// <summary>Left and right take turns in the samples.</summary>
    public static void Write(Stream file, short[] samples, int rate)
    {
        var info = VorbisInfo.InitVariableBitRate(Channels, rate, Quality);
        var ogg = new OggStream(serialNumber: 1);
        ogg.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        ogg.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        ogg.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        WritePages(ogg, file, all: true);

        var encoder = ProcessingState.Create(info);
        float[][] block = [new float[Block], new float[Block]];

        // Silence for it to swallow: else clicks would lose their start, and loops their beat.
        encoder.WriteData(block, Block);
        foreach (var part in samples.Chunk(Block * Channels))
        {
            for (var i = 0; i < part.Length; i++)
                block[i % Channels][i / Channels] = part[i] / 32768f;
            encoder.WriteData(block, part.Length / Channels);
            Encode();
        }
        encoder.WriteEndOfStream();
        Encode();
        WritePages(ogg, file, all: true);

        void Encode()
        {
            while (!ogg.Finished && encoder.PacketOut(out var packet))
            {
                ogg.PacketIn(packet);
                WritePages(ogg, file, all: false);
            }
        }
    }

    static void WritePages(OggStream ogg, Stream file, bool all)
    {
        while (ogg.PageOut(out var page, all))
        {
            file.Write(page.Header);
            file.Write(page.Body);
        }
    }
}
