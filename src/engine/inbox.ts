import type { HostSettings } from '@/platform/engine.types';
import { files } from '@/platform/files';

const UNKNOWN_HOST: HostSettings = {
  sound: false,
  haptics: false,
  haptic_strength: 'gentle',
  volume: 0,
  reduce_motion: false,
  low_end: true,
  colors: [],
};

/** What the app has said of its user and the phone; a silent, light game where it has said nothing. */
export function readHost(inbox: string): HostSettings {
  try {
    return { ...UNKNOWN_HOST, ...JSON.parse(files.read(`${inbox}/host.json`)) };
  } catch {
    return UNKNOWN_HOST;
  }
}

/** A game goes on when the disk is full. */
function quietly(write: () => void) {
  try {
    write();
  } catch {}
}

/** The app asks for a fresh start. It has emptied the inbox itself, and our games keep nothing elsewhere. */
export function obeyReset(inbox: string) {
  quietly(() => files.remove(`${inbox}/reset`));
}

export function reportStatus(inbox: string, state: 'ready' | 'error', game: string) {
  quietly(() => files.write(`${inbox}/status`, `${state} ${game}\n`));
}

export type Result =
  | { complete: string; item?: string }
  | { key: string; score: number; lower?: boolean }
  | { count: string; n: number }
  | { perf: string; fps: number; worst_ms: number };

export function leaveResult(inbox: string, result: Result) {
  quietly(() => files.append(`${inbox}/best.jsonl`, `${JSON.stringify(result)}\n`));
}

const snapshotPath = (inbox: string, game: string, dark: boolean) => `${inbox}/snap/${game}${dark ? '-dark' : ''}.jpg`;

export const hasSnapshot = (inbox: string, game: string, dark: boolean) => files.exists(snapshotPath(inbox, game, dark));

/** The picture that the app shows of this game while it opens the next time. */
export function leaveSnapshot(inbox: string, game: string, dark: boolean, jpeg: string) {
  quietly(() => {
    files.makeFolder(`${inbox}/snap`);
    files.writePicture(snapshotPath(inbox, game, dark), jpeg);
  });
}

const savePath = (inbox: string, game: string) => `${inbox}/saves/${game}.json`;

/** What a game kept at its last visit; nothing if that cannot be read. */
export function readSave(inbox: string, game: string): object | undefined {
  try {
    const save = JSON.parse(files.read(savePath(inbox, game)));
    return typeof save === 'object' && save ? save : undefined;
  } catch {}
}

export function writeSave(inbox: string, game: string, save: object) {
  quietly(() => {
    files.makeFolder(`${inbox}/saves`);
    files.write(savePath(inbox, game), JSON.stringify(save));
  });
}
