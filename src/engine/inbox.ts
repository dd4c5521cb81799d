import { reportTries } from '@/kit/memory/jsonStorage';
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

/** Whether the disk did it. A game goes on when it is full. */
function done(act: () => void) {
  try {
    act();
    return true;
  } catch {
    return false;
  }
}

/** The app asks for a fresh start. It has emptied the inbox itself, and our games keep nothing elsewhere. */
export function obeyReset(inbox: string) {
  if (!files.exists(`${inbox}/reset`)) return;
  waiting.clear();
  done(() => files.remove(`${inbox}/reset`));
}

export function reportStatus(inbox: string, state: 'ready' | 'error', game: string) {
  done(() => files.write(`${inbox}/status`, `${state} ${game}\n`));
}

export type Result =
  | { complete: string; item?: string }
  | { key: string; score: number; lower?: boolean }
  | { count: string; n: number }
  | { perf: string; fps: number; worst_ms: number };

type Parcel = { how: 'write' | 'append'; text: string; failures: number };

/** What the disk has not taken yet, by path: whole files, and lines for the end of one. */
const waiting = new Map<string, Parcel>();
let again: ReturnType<typeof setTimeout> | undefined;
const AGAIN_MS = 3000;

/** Keeps what somebody played for, now or as soon as there is room. */
function put(inbox: string, how: Parcel['how'], path: string, text: string) {
  const { text: before = '', failures = 0 } = waiting.get(path) ?? {};
  waiting.set(path, { how, text: how === 'append' ? before + text : text, failures });
  putAll(inbox);
}

function putAll(inbox: string) {
  clearTimeout(again);
  for (const [path, parcel] of waiting) {
    const write = () => {
      files.makeFolder(path.slice(0, path.lastIndexOf('/')));
      files[parcel.how](path, parcel.text);
    };
    // The opening pictures of all games give way to one save.
    const stored = done(write) || (done(() => files.remove(`${inbox}/snap`)) && done(write));
    if (stored) waiting.delete(path);
    parcel.failures = stored ? 0 : parcel.failures + 1;
    reportTries(path, parcel.failures);
  }
  if (waiting.size > 0) again = setTimeout(putAll, AGAIN_MS, inbox);
}

export function leaveResult(inbox: string, result: Result) {
  put(inbox, 'append', `${inbox}/best.jsonl`, `${JSON.stringify(result)}\n`);
}

const snapshotPath = (inbox: string, game: string, dark: boolean) => `${inbox}/snap/${game}${dark ? '-dark' : ''}.jpg`;

export const hasSnapshot = (inbox: string, game: string, dark: boolean) => files.exists(snapshotPath(inbox, game, dark));

/** Where the last picture of a game is found, if there is one. */
export function snapshotOf(inbox: string, game: string, dark: boolean) {
  const path = [dark, !dark].map((kind) => snapshotPath(inbox, game, kind)).find(files.exists);
  return path && files.address(path);
}

/** The picture that the app shows of this game while it opens the next time. */
export function leaveSnapshot(inbox: string, game: string, dark: boolean, jpeg: string) {
  done(() => {
    files.makeFolder(`${inbox}/snap`);
    files.writePicture(snapshotPath(inbox, game, dark), jpeg);
  });
}

const savePath = (inbox: string, game: string) => `${inbox}/saves/${game}.json`;

/** What a game kept at its last visit; nothing if that cannot be read. */
export function readSave(inbox: string, game: string): object | undefined {
  try {
    const path = savePath(inbox, game);
    const save = JSON.parse(waiting.get(path)?.text ?? files.read(path));
    return typeof save === 'object' && save ? save : undefined;
  } catch {}
}

export function writeSave(inbox: string, game: string, save: object) {
  put(inbox, 'write', savePath(inbox, game), JSON.stringify(save));
}
