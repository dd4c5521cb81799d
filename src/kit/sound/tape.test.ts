/*
 * Checks on a real Ogg file that the pieces fit together, and with a fake queue that a tape feeds
 * them in the right order. The fake decoder gives back a piece's number instead of sound, so the
 * queue can be read as a list of numbers.
 */
import { readFileSync } from 'node:fs';
import type { AudioContext, GainNode } from 'react-native-audio-api';
import { cutInPieces } from './pieces';
import { holdTape, type Tape } from './tape';

const FILE = 'assets/audio/ambient/rain.ogg';
const RAIN = new Uint8Array(readFileSync(FILE));

jest.mock('@/platform/audio', () => ({
  audio: { read: async (uri: string) => new Uint8Array(jest.requireActual('node:fs').readFileSync(uri)) },
}));
jest.mock('expo-asset', () => ({ Asset: { loadAsync: async (file: unknown) => [{ uri: file }] } }));

test('the pieces of a sound are files of their own, and together as long as the whole', () => {
  const { starts, file } = cutInPieces(RAIN, 6);
  expect(starts.length).toBe(8);
  // Cut again at 1000 seconds, a piece stays whole, and its second start is its length in samples.
  const lengths = starts.slice(1).map((_, i) => cutInPieces(new Uint8Array(file(i)), 1000).starts[1]);
  expect(lengths).toEqual(starts.slice(1).map((end, i) => end - starts[i]));
  expect(starts[7]).toBe(41.472 * 48_000);
});

test('a phone decodes a long loop one piece ahead, round and round, until it is stopped', async () => {
  const { starts, file, rate } = cutInPieces(RAIN, 6);
  // Pieces are told apart by their size in bytes, so no two may be equally long.
  const indexOf = new Map(starts.slice(1).map((_, i) => [file(i).byteLength, i]));
  const queued: number[] = [];
  const source = {
    connect: jest.fn(),
    start: jest.fn(),
    stop: jest.fn(),
    enqueueBuffer: (i: number) => queued.push(i),
    onBufferEnded() {},
  };
  const context = {
    createBufferQueueSource: () => source,
    decodeAudioData: async (piece: ArrayBuffer) => indexOf.get(piece.byteLength),
  } as unknown as AudioContext;

  const tape = await new Promise<Tape>((open) => holdTape(context, FILE, open));
  // Two seconds into piece 5, so playing starts there with an offset of 2.
  const playing = await new Promise<{ stop(at?: number): void }>((begun) => {
    tape.cue(starts[5] / rate + 2, (play) => begun(play({} as GainNode, 7)));
  });
  const settle = () => new Promise(setImmediate);
  await settle();
  expect(source.start).toHaveBeenCalledWith(7, expect.closeTo(2));
  expect(queued).toEqual([5, 6]);
  // Two ends in a row, with no wait between: the feeds must queue up, or both would fetch piece 0.
  source.onBufferEnded();
  source.onBufferEnded();
  await settle();
  expect(queued).toEqual([5, 6, 0, 1]);
  playing.stop(8);
  source.onBufferEnded();
  await settle();
  expect(queued).toEqual([5, 6, 0, 1]);
});
