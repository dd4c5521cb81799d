import { artPictures } from '@/generated/pictures';
import { PRESET_MIXES } from '@/kit';
import { GROUP_OF, layerIds } from '@/kit/sound/mix';
import type { Mix } from '@/kit/sound/mixer';

type MixPicture = Extract<keyof typeof artPictures, `mix-${string}`>;

/** How much another sound of the same group counts against the same sound. */
const KIN = 0.3;

const loudness = (mix: Mix) => layerIds(mix).reduce((sum, id) => sum + mix[id], 0);

/** From 0 to 1: how much of what is heard in one mix is heard in the other too. */
function likeness(a: Mix, b: Mix) {
  let shared = 0;
  for (const id of layerIds(a)) {
    const kin = layerIds(b).filter((other) => GROUP_OF[other] === GROUP_OF[id]);
    const related = kin.reduce((most, other) => Math.max(most, b[other]), 0);
    shared += Math.max(Math.min(a[id], b[id] ?? 0), KIN * Math.min(a[id], related));
  }
  return shared / Math.max(0.01, loudness(a), loudness(b));
}

/** The painting under a mix: its own under a preset, and that of the preset which sounds most like it under another. */
export function pictureOf(layers: Mix) {
  const [nearest] = PRESET_MIXES.map(({ name, layers: preset }) => ({ name, alike: likeness(layers, preset) })).sort(
    (a, b) => b.alike - a.alike,
  );
  return artPictures[`mix-${nearest.name.toLowerCase().replaceAll(' ', '-')}` as MixPicture];
}
