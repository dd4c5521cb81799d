import { artPictures } from '@/generated/pictures';
import type { AmbientId } from '@/kit/sound/files';
import { layerIds } from '@/kit/sound/mix';
import type { Mix } from '@/kit/sound/mixer';

type Painting = Extract<keyof typeof artPictures, `mix-${string}`>;

/** What each sound looks like. */
const PAINTINGS: Record<AmbientId, Painting> = {
  rain: 'mix-rainy-cabin',
  'heavy-rain': 'mix-rainy-cabin',
  thunderstorm: 'mix-storm-watch',
  'rain-roof': 'mix-rainy-cabin',
  ocean: 'mix-beach-dusk',
  stream: 'mix-deep-forest',
  waterfall: 'mix-deep-forest',
  underwater: 'mix-ocean-floor',
  'forest-birds': 'mix-deep-forest',
  'night-crickets': 'mix-summer-night',
  wind: 'mix-summer-night',
  'snow-wind': 'mix-snow-day',
  fire: 'mix-snow-day',
  'cat-purr': 'mix-cozy-cat',
  clock: 'mix-rainy-cabin',
  heartbeat: 'mix-baby-calm',
  'white-noise': 'mix-sleep-drift',
  'pink-noise': 'mix-sleep-drift',
  'brown-noise': 'mix-focus-flow',
  fan: 'mix-focus-flow',
  'singing-bowl-drone': 'mix-temple',
  'wind-chimes': 'mix-temple',
  om: 'mix-temple',
  'space-drone': 'mix-sleep-drift',
  'binaural-memory': 'mix-gamma-focus',
  'binaural-delta': 'mix-sleep-drift',
  'binaural-theta': 'mix-theta-drift',
  'binaural-alpha': 'mix-focus-flow',
  'binaural-beta': 'mix-gamma-focus',
  'binaural-gamma': 'mix-gamma-focus',
};

/** The painting under a mix: that of its loudest sound. */
export function pictureOf(layers: Mix) {
  const loudest = layerIds(layers).reduce((most, id) => (layers[id] > (layers[most] ?? 0) ? id : most), 'rain');
  return artPictures[PAINTINGS[loudest as AmbientId]];
}
