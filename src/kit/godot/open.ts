import { engine } from '@/platform/engine';
import type { HostSettings } from '@/platform/engine.types';
import { files } from '@/platform/files';
import { useGodotStatus } from '../frame/area';
import { useSettings } from '../memory/settings';
import { deviceTier, startEngine } from './boot';
import { readDev } from './dev';
import { INBOX, inInbox, writeToInbox } from './inbox';
import { drainInbox } from './results';

const POLL_MS = 120;
/** The engine needs a moment between two games after one that failed. */
const REOPEN_MS = 150;
/** A game that has said nothing for so long is shown as it is. */
const SILENT_MS = 12_000;

export type Opening = {
  game: string;
  /** Shares of the window's height that the game must keep clear. */
  top: number;
  bottom: number;
  dark: boolean;
  colors: readonly string[];
};

/** Opens a game in the engine's view and reports its status; returns the way to close it. */
export function openGame({ game, top, bottom, dark, colors }: Opening) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const setState = (state: 'idle' | 'loading' | 'ready' | 'error') => useGodotStatus.setState({ state });

  function open() {
    try {
      engine.open(game, top, bottom, dark, INBOX);
    } catch {
      return setState('error');
    }
    poll();
  }

  function poll() {
    const state = reportedState(game) ?? (performance.now() - startedAt > SILENT_MS ? 'ready' : undefined);
    if (state) setState(state);
    else timer = setTimeout(poll, POLL_MS);
  }

  const startedAt = performance.now();
  try {
    startEngine();
    drainInbox();
    writeToInbox('host.json', JSON.stringify(hostSettings(colors)));
    files.remove(inInbox('status'));
    setState('loading');
    if (useGodotStatus.getState().attempt > 0) {
      engine.open('');
      timer = setTimeout(open, REOPEN_MS);
    } else open();
  } catch {
    setState('error');
  }

  return function close() {
    clearTimeout(timer);
    setState('idle');
    try {
      engine.open('');
    } catch {} // an engine that never opened the game has nothing to close
    setTimeout(drainInbox, 500);
  };
}

/** What the engine says of this game; a word on another one is left over from before. */
function reportedState(game: string) {
  const status = inInbox('status');
  if (!files.exists(status)) return;
  try {
    const [state, reported] = files.read(status).trim().split(' ');
    if (reported === game && (state === 'ready' || state === 'error')) return state;
  } catch {} // the engine is just writing it
}

function hostSettings(colors: readonly string[]): HostSettings {
  const { sound, haptics, hapticStrength, sfxVolume, reduceMotion } = useSettings.getState();
  return {
    sound,
    haptics,
    haptic_strength: hapticStrength,
    volume: sfxVolume,
    reduce_motion: reduceMotion,
    low_end: deviceTier() === 'low',
    colors,
    perf_every: readDev().perf,
  };
}
