import { Asset } from 'expo-asset';
import type { AudioBuffer } from 'react-native-audio-api';
import { audio } from '@/platform/audio';
import type { SoundFile } from './files';

type Held = { sound?: AudioBuffer; waiting: Set<(sound: AudioBuffer) => void>; holders: number };

/**
 * Decoded sound takes 0.2 MB a second and channel, and as much again for each start, as a phone copies it. So each file is
 * decoded once for all, and forgotten when nobody holds it.
 */
const shelf = new Map<SoundFile, Held>();

async function decode(file: SoundFile) {
  const [asset] = await Asset.loadAsync(file);
  return audio.context()?.decodeAudioData(asset.localUri ?? asset.uri);
}

function fetchSound(file: SoundFile) {
  const held: Held = { waiting: new Set(), holders: 0 };
  shelf.set(file, held);
  decode(file).then(
    (sound) => {
      held.sound = sound;
      if (sound) for (const onReady of held.waiting) onReady(sound);
      held.waiting.clear();
    },
    () => shelf.delete(file), // the next one to ask tries again
  );
  return held;
}

/** Holds a file's sound in memory and hands it over as soon as it is there; returns the way to let go of it. */
export function holdSound(file: SoundFile, onReady: (sound: AudioBuffer) => void) {
  const held = shelf.get(file) ?? fetchSound(file);
  held.holders++;
  if (held.sound) onReady(held.sound);
  else held.waiting.add(onReady);
  let holding = true;
  return () => {
    if (!holding) return;
    holding = false;
    held.waiting.delete(onReady);
    held.holders--;
    if (held.holders === 0 && shelf.get(file) === held) shelf.delete(file);
  };
}
