import { Asset } from 'expo-asset';
import type { AudioBuffer, AudioContext, GainNode } from 'react-native-audio-api';
import { audio } from '@/platform/audio';
import { holdSound } from './decoded';
import type { SoundFile } from './files';
import { cutInPieces, type Pieces } from './pieces';

/** Seconds that are decoded at a time. One piece waits behind the one that plays: so long a busy phone may take for the next. */
const PIECE = 6;

/** A start that has been made ready; it gives the way to stop. */
export type Play = (output: GainNode, at: number) => { stop(at?: number): void };

/** A sound that repeats without a seam. */
export type Tape = {
  duration: number;
  /** Makes a start from a place ready, so that it can come at any moment. */
  cue(position: number, onReady: (play: Play) => void): void;
};

/**
 * Opens a file's sound to be repeated; returns the way to let go of it. Six loops of a minute, decoded as a whole, would take a phone
 * 257 MB: there a long one is decoded piece by piece.
 */
export function holdTape(context: AudioContext, file: SoundFile, onReady: (tape: Tape) => void) {
  let holding = true;
  let letGo = () => {};
  const holdWhole = () => {
    if (holding) letGo = holdSound(file, (sound) => onReady(wholeTape(context, sound)));
  };
  if (audio.read) {
    readPieces(audio.read, file).then((pieces) => {
      if (pieces.starts.length <= 3) holdWhole();
      else if (holding) onReady(cutTape(context, pieces));
    }, holdWhole);
  } else holdWhole();
  return () => {
    holding = false;
    letGo();
  };
}

async function readPieces(read: (uri: string) => Promise<Uint8Array>, file: SoundFile) {
  const [asset] = await Asset.loadAsync(file);
  return cutInPieces(await read(asset.localUri ?? asset.uri), PIECE);
}

const wholeTape = (context: AudioContext, sound: AudioBuffer): Tape => ({
  duration: sound.duration,
  cue: (position, onReady) =>
    onReady((output, at) => {
      const source = context.createBufferSource();
      source.buffer = sound;
      source.loop = true;
      source.connect(output);
      source.start(at, position);
      return source;
    }),
});

function cutTape(context: AudioContext, { rate, starts, file }: Pieces): Tape {
  const count = starts.length - 1;
  const decode = (index: number) => context.decodeAudioData(file(index));
  return {
    duration: starts[count] / rate,
    async cue(position, onReady) {
      const index = Math.max(0, starts.findIndex((start) => start > position * rate) - 1);
      const first = await decode(index);
      onReady((output, at) => {
        const source = context.createBufferQueueSource();
        let last = index;
        let stopped = false;
        let feeding = Promise.resolve();
        const feed = () => {
          feeding = feeding.then(async () => {
            if (stopped) return;
            const next = (last + 1) % count;
            const piece = await decode(next);
            if (stopped) return;
            source.enqueueBuffer(piece);
            last = next;
          });
        };
        source.connect(output);
        source.enqueueBuffer(first);
        source.onBufferEnded = feed;
        source.start(at, position - starts[index] / rate);
        feed();
        return {
          stop(at) {
            stopped = true;
            source.stop(at);
          },
        };
      });
    },
  };
}
