import type { SkImage } from '@shopify/react-native-skia';
import { begin, remove, type Shelf, workOn } from '../../shared/strokes/works';
import { conclude, think } from '../../shared/thinking/think';
import type { Tool } from './hands';
import { packSheet, unpackSheet } from './pack';
import type { SheetEvent } from './sim';

export type Work = {
  /** The sheet as a packed picture: what ran together cannot be painted again from its strokes. Nothing is a bare one. */
  sheet: string;
  wet: boolean;
  /** The colours on it, the newest last. */
  colours: number[];
  /** The pencil drawing below; 0 is none. */
  drawing: number;
};
export type Kept = Shelf<Work> & { tool: Tool; colour: number; size: number };
/** The sheet on the table before each of the last touches. */
export type Steps = { steps: Work[] };

const BARE: Work = { sheet: '', wet: false, colours: [], drawing: 0 };
export const NEW: Kept = { works: [BARE], open: 0, tool: 'colour', colour: 7, size: 1 };
export const NO_STEPS: Steps = { steps: [] };
const STEPS_BACK = 20;

type Tools = { onLay: (sheet: SkImage, wet: boolean) => void; onKeep: (kept: Kept) => void; onSteps: (steps: Steps) => void };

/** The shelf, and the sheet on the table with its steps back. */
export function newPlay(first: Kept, { steps: before }: Steps, { onLay, onKeep, onSteps }: Tools) {
  let kept = first;
  let steps = before;
  const work = () => kept.works[kept.open];
  const save = (change: Partial<Kept>) => {
    kept = { ...kept, ...change };
    onKeep(kept);
  };
  const change = (part: Partial<Work>) => save(workOn(kept, { ...work(), ...part }));
  const walk = (next: Work[]) => {
    steps = next;
    onSteps({ steps });
  };
  /** Ends what is still being packed, as soon as something builds on it. */
  let finish = () => {};
  const pack = (image: SkImage, wet: boolean) => {
    const packing = packSheet(image);
    const done = (sheet: string) => {
      finish = () => {};
      image.dispose();
      change({ sheet, wet });
    };
    const stop = think(packing, done);
    finish = () => {
      stop();
      done(conclude(packing));
    };
  };
  const lay = () => onLay(unpackSheet(work().sheet), work().wet);
  const back = (here: boolean) => {
    const last = steps[steps.length - 1];
    if (!last) return;
    walk(steps.slice(0, -1));
    change(here ? { colours: last.colours, wet: last.wet } : { ...last, drawing: work().drawing });
    if (!here) lay();
  };
  const another = (next: (kept: Kept) => Partial<Kept>) => {
    finish();
    save(next(kept));
    walk([]);
    lay();
  };
  return {
    lay,
    change,
    stop: () => finish(),
    hear(event: SheetEvent) {
      if (event.what === 'keep' || event.what === 'touched' || event.what === 'back' || event.what === 'mistook') finish();
      if (event.what === 'keep') pack(event.image, event.wet);
      else if (event.what === 'touched') {
        walk([...steps, work()].slice(-STEPS_BACK));
        if (event.tool === 'colour')
          change({ colours: [...work().colours.filter((one) => one !== event.colour), event.colour], wet: true });
      } else if (event.what === 'back') back(event.here);
      else if (event.what === 'mistook') back(true);
    },
    choose: (choice: Partial<Pick<Kept, 'tool' | 'colour' | 'size'>>) => save(choice),
    takeDown: (open: number) => another(() => ({ open })),
    begin: () => another((kept) => begin(kept, BARE)),
    remove: () => another((kept) => remove(kept, BARE)),
  };
}
