import { MAX_HABITS } from './habits';
import { type PlantKind, STAGES, THRESH } from './plants';

export const SUGGESTIONS: readonly { name: string; plant: PlantKind }[] = [
  { name: 'Drink water', plant: 'tulip' },
  { name: 'Stretch', plant: 'daisy' },
  { name: 'Walk outside', plant: 'sunflower' },
  { name: 'Read', plant: 'lavender' },
  { name: 'Meditate', plant: 'lavender' },
  { name: 'Journal', plant: 'rose' },
  { name: 'Sleep by 11', plant: 'lavender' },
  { name: 'Eat a good meal', plant: 'sunflower' },
  { name: 'Call a friend', plant: 'rose' },
  { name: 'No phone in bed', plant: 'cactus' },
  { name: 'Three good things', plant: 'daisy' },
  { name: 'Tidy one space', plant: 'cactus' },
];

const stages = STAGES.map((stage) => stage.toLowerCase());

export const HELP = [
  `Every small thing you do for yourself is a plant here. Up to ${MAX_HABITS} can grow at once.`,
  '•  Did it today? Tap the watering can beside it. Each day counts once.',
  `•  Plants grow through six stages: ${stages.slice(0, -1).join(', ')} and ${stages.at(-1)}. After ${THRESH[5]} waterings they are in full bloom.`,
  '•  A streak counts days in a row. Missing a day never harms a plant: it only looks a little thirsty until you are back.',
  '•  Tap a habit to see how it grows, to undo today or to remove it. The garden follows the time of day.',
];
