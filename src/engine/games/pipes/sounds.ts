import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { PipesEvent } from './sim';

const CLONKS = variants('rust-clonk', 3);
const TONKS = variants('tin-tonk', 3);
const PLIPS = variants('pane-plip', 3);
const DROPS = variants('basin-drop', 3);
const SCRAPES = variants('rust-scrape', 3);
/** From the longest pipe to the shortest, on the scale of five notes. */
const ORGAN = [0.5, 0.561, 0.63, 0.749, 0.841, 1, 1.122, 1.26, 1.498, 1.682];
export const PIPES_SOUNDS = [
  ...[...CLONKS, ...TONKS, ...PLIPS, ...DROPS, ...SCRAPES, 'tin-whistle-0', 'gulp', 'bubble', 'rust-bolt', 'crack', 'back'],
  ...[...variants('kalimba', [0, 2, 4, 5, 7]), 'vacuum-gasps', 'horn-1'],
];

const organ = (far: number) => ORGAN[Math.max(0, Math.min(ORGAN.length - 1, ORGAN.length - 1 - Math.floor(0.7 * far)))];

/** Copper grates and clacks. Water is told by its drips alone: so one hears it when they end. */
export function answer(event: PipesEvent, { play, note, feel }: Tell) {
  if (event.what === 'turned' || event.what === 'freed') return;
  const { what, at, far } = event;
  const pitch = about(0.94 + 0.12 * at);
  if (what === 'turns' || what === 'tap') {
    play(another(SCRAPES), { volume: 0.22, rate: 0.7 * pitch });
    if (what === 'tap') play('rust-bolt', { volume: 0.2, rate: 1.2 });
    feel('light');
  } else if (what === 'clacks') {
    play(another(CLONKS), { volume: 0.5, rate: pitch });
    feel('rigid');
  } else if (what === 'rattles') play(another(TONKS), { volume: 0.2, rate: 1.5 * pitch });
  else if (what === 'strains') {
    play('rust-bolt', { volume: 0.34, rate: 0.7 * pitch });
    feel('rigid');
  } else if (what === 'loosens') {
    play(another(SCRAPES), { volume: 0.36, rate: pitch });
    feel('light');
  } else if (what === 'free') {
    play('crack', { volume: 0.4, rate: 1.3 });
    feel('medium');
  } else if (what === 'reached') note('kalimba', [0, 2, 4, 5, 7][far % 5], { volume: 0.07, rate: far > 4 ? 1 : 0.5 });
  else if (what === 'full') {
    play('gulp', { volume: 0.42, rate: pitch });
    feel('soft');
  } else if (what === 'shudders') {
    play(another(TONKS), { volume: 0.3, rate: 0.8 * pitch });
    feel('soft');
  } else if (what === 'drip') play(another(Math.random() < 0.3 ? DROPS : PLIPS), { volume: 0.16 + 0.1 * Math.random(), rate: pitch });
  else if (what === 'hiss') play('vacuum-gasps', { volume: 0.07, rate: 1.6 * pitch });
  else if (what === 'bumps') play(another(PLIPS), { volume: 0.14, rate: 0.7 * pitch });
  else if (what === 'lands' || what === 'floats') {
    play('bubble', { volume: 0.4, rate: 1.1 });
    feel('light');
  } else if (what === 'note') {
    note('horn', 1, { volume: 0.5, rate: organ(far) });
    feel('soft');
  } else if (what === 'quiet') feel('success');
}
