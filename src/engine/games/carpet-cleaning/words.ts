import { type Kept, type RugEvent, THINGS } from './world';

export const THIRDS = ['left', 'middle', 'right'];

/** What was lost in the wool, as it falls into the gutter. */
export const FOUND = [
  'A coin. Your wages.',
  'A button. Somewhere a coat is open.',
  'A key. The door has been replaced since.',
  'A marble. It has had a long holiday.',
  'A ring. Somebody said yes twice.',
  'A toy brick. Somebody’s foot remembers it.',
  'A very small crown. Best not to ask.',
  'A die. It says three.',
];

/** For who has stopped on their first rug. A touch takes it away, so that it can come again. */
const REMINDERS: Partial<Record<Kept['phase'], string>> = {
  washing: 'Foam, then the scraper: three times over.',
  combing: 'Comb both its fringes, top and bottom.',
};

export function lineFor(event: RugEvent, first: boolean, phase: Kept['phase'], before?: string): string | undefined {
  if (event.what === 'left' && first) return REMINDERS[phase];
  if (event.what === 'take' && before && before === REMINDERS[phase]) return '';
  if (event.what === 'found') return FOUND[event.thing % THINGS];
  if (event.what === 'purr') return 'It is asleep. The rug can wait.';
  if (event.what === 'moved') return 'It has moved over. That is all you will get.';
  if (event.what === 'clear' || event.what === 'hanging') return '';
  if (event.what === 'combing') return first ? 'Clean. Now comb both its fringes.' : '';
  if (event.what === 'lathered') return first ? 'Now pull the scraper towards you.' : '';
  if (event.what === 'pull' && first && event.dirt > 0.5) return '';
}

const ENDINGS = ['The birds needed a break from it.', 'They sat still for years. Enough of that.', 'They will be back for the winter.'];
export const endingFor = (seeds: readonly number[]) =>
  seeds.length === 12 ? 'Twelve rugs. The line is full.' : ENDINGS[(seeds.length - 1) % ENDINGS.length];
