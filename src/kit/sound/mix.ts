import { createGate, type Gate } from '../touch/gate';
import { AMBIENT, type AmbientId, type AmbientSound } from './files';
import type { Mix } from './mixer';

/** `color` is the accent wherever the group's sounds are shown. */
export type SoundGroup = { id: string; title: string; icon: string; color: string; note?: string; ids: AmbientId[] };

/** The most layers that a mix may hold. */
export const MAX_LAYERS = 6;

/** Minutes; null for no timer. */
export const TIMER_OPTIONS = [null, 15, 30, 45, 60, 90] as const;

export const GROUPS: SoundGroup[] = [
  {
    id: 'rain',
    title: 'Rain & Storm',
    icon: 'weather-pouring',
    color: '#7F98AE',
    ids: ['rain', 'heavy-rain', 'thunderstorm', 'rain-roof'],
  },
  { id: 'water', title: 'Water', icon: 'waves', color: '#6E9E98', ids: ['ocean', 'stream', 'waterfall', 'underwater'] },
  { id: 'nature', title: 'Nature', icon: 'pine-tree', color: '#869D6E', ids: ['forest-birds', 'night-crickets', 'wind', 'snow-wind'] },
  { id: 'cozy', title: 'Cozy', icon: 'fireplace', color: '#C08A62', ids: ['fire', 'cat-purr', 'clock', 'heartbeat'] },
  { id: 'noise', title: 'Noise', icon: 'blur', color: '#9A958A', ids: ['white-noise', 'pink-noise', 'brown-noise', 'fan'] },
  {
    id: 'tones',
    title: 'Tones',
    icon: 'bell-ring-outline',
    color: '#B79A5E',
    ids: ['singing-bowl-drone', 'wind-chimes', 'om', 'space-drone'],
  },
  {
    id: 'binaural',
    title: 'Binaural',
    icon: 'headphones',
    color: '#A8806F',
    note: 'Best with headphones',
    ids: ['binaural-memory', 'binaural-delta', 'binaural-theta', 'binaural-alpha', 'binaural-beta', 'binaural-gamma'],
  },
];

export const SOUND = Object.fromEntries(AMBIENT.map((sound) => [sound.id, sound])) as Record<string, AmbientSound>;

export const isAmbient = (id: unknown) => typeof id === 'string' && Object.hasOwn(SOUND, id);

export const GROUP_OF = Object.fromEntries(GROUPS.flatMap((group) => group.ids.map((id) => [id, group]))) as Record<string, SoundGroup>;

/** The line under each beat's name. */
export const SUBTITLE: Partial<Record<string, string>> = {
  'binaural-delta': 'Deep sleep',
  'binaural-theta': 'Meditation',
  'binaural-alpha': 'Calm focus',
  'binaural-beta': 'Alert work',
  'binaural-gamma': 'Peak focus',
  'binaural-memory': 'Gamma · 40 Hz',
};

export const isBeat = (id: string) => id.startsWith('binaural-');

/** The mix's layers, less what this version has no sound for. */
export const layerIds = (mix: Mix) => Object.keys(mix).filter((id) => Object.hasOwn(SOUND, id));

export const describeMix = (mix: Mix) =>
  layerIds(mix)
    .map((id) => SOUND[id].label)
    .join(' · ');

/** Whether two mixes sound alike. Silence is like nothing. */
export function sameMix(a: Mix, b: Mix) {
  const ids = layerIds(a);
  if (ids.length === 0 || ids.length !== layerIds(b).length) return false;
  return ids.every((id) => Object.hasOwn(b, id) && Math.abs(a[id] - b[id]) < 0.02);
}

export const mixColors = (mix: Mix) => [...new Set(layerIds(mix).map((id) => GROUP_OF[id].color))];

const gates = new Map<string, Gate>();

/** Runs the action unless the same key ran less than 90 ms ago. `force` is for the last value of a drag. */
export function throttled(key: string, action: () => void, force = false) {
  const gate = gates.get(key) ?? createGate();
  gates.set(key, gate);
  if (gate.pass(force ? 0 : 90)) action();
}

/** A speed factor close to 1, so that the same sound again is not quite the same. */
export const jitter = () => 0.95 + 0.1 * Math.random();
