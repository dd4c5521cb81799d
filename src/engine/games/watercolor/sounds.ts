import type { useGame } from '../../shared/stage/useGame';
import type { SheetEvent } from './sim';

export const SHEET_SOUNDS = ['brush', 'drip', 'drop', 'rustle', 'back', 'chime', 'foam-rub-0', 'foam-rub-1'];

/** Lets the sheet be heard and felt. */
export function answer(event: SheetEvent, { play, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'feel'>) {
  if (event.what === 'touched') {
    if (event.tool === 'salt') play('rustle', { volume: 0.25, rate: 1.5 });
    else if (event.tool === 'dry') play('foam-rub-0', { volume: 0.2, rate: 0.9 });
    else if (event.tool === 'water' || event.damp) play('drip', { volume: 0.3, rate: 0.9 + 0.04 * event.colour });
    else play('brush', { volume: 0.25, rate: 1.1 });
    feel('soft');
  } else if (event.what === 'stroked') {
    const rate = 0.85 + Math.min(0.4, 0.04 * event.far);
    if (event.tool === 'dry') play('foam-rub-1', { volume: 0.16, rate });
    else if (event.tool === 'salt') play('rustle', { volume: 0.16, rate: 1.6 });
    else play('brush', { volume: event.tool === 'water' ? 0.1 : 0.16, rate });
  } else if (event.what === 'leant') feel('selection');
  else if (event.what === 'back') {
    play('back', { volume: 0.4 });
    feel('light');
  } else if (event.what === 'dried') play('chime', { volume: 0.2 });
}
