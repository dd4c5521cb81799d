import type { Sheet } from '../../shared/strokes/sheet';
import { begin, remove, type Shelf, workOn } from '../../shared/strokes/works';
import { type Disc, type DiscEvent, type Laid, lay } from './disc';
import { covers, earOf, type Mark, markText, newMark, readMark } from './marks';

/** Each step is a mark, or one instead of an earlier one: "3>" before it names that, and "3=" if it also lies where that lay. */
export type Work = string[];
export type Kept = Shelf<Work> & {
  colour: number;
  copies: number;
  /** A line that was being drawn. */
  half: string;
  /** Whether a disc has been heard. */
  heard: boolean;
  /** Whether a ring has been given another colour. */
  tinted: boolean;
};

export const NEW: Kept = { works: [[]], open: 0, colour: 0, copies: 12, half: '', heard: false, tinted: false };

/** The marks of a work that can be seen, each with the number of its step. */
export function marksOf(work: Work) {
  let marks: { step: number; mark: Mark }[] = [];
  work.forEach((text, step) => {
    const [, of, how, mark] = /^(?:(\d+)([>=]))?(.*)$/s.exec(text) ?? [];
    const next = { step, mark: readMark(mark) };
    if (how === '=') marks = marks.map((one) => (one.step === Number(of) ? next : one));
    else marks = [...marks.filter((one) => !of || one.step !== Number(of)), next];
  });
  return marks;
}

/** Strokes that are painted at once; the phone shows the others itself until it is their turn. */
const AT_ONCE = 2;
const REST_MS = 30;
const STEP_MS = 12;

type Tools = {
  /** What can `prepare` a mark does so bit by bit, until that returns true. */
  sheet: Sheet<Mark> & { prepare?: (mark: Mark) => boolean };
  onLay: (laid: Laid) => void;
  /** Of a line that only grows, nothing else can be seen. */
  onKeep: (kept: Kept, grows: boolean) => void;
  /** A ring has taken the chosen colour: the finger on it means no bead. */
  onTint: () => void;
};

/** The work on the table: what is kept of it, and what the disc is told. */
export function newPlay(first: Kept, { sheet, onLay, onKeep, onTint }: Tools) {
  let kept = first;
  /** The marks that can be seen, in the order in which they came. */
  let marks: { step: number; id: number; mark: Mark; settled: boolean }[] = [];
  /** The newest mark that was heard of. Those that the disc makes count up from 0, those that are read count down. */
  let known = 0;
  let reads = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** Marks that have swollen, and wait to be set into the picture. */
  let waiting: number[] = [];
  let setting: ReturnType<typeof setTimeout> | undefined;

  const work = () => kept.works[kept.open];

  /** What the disc is told: the picture has at most so many more strokes than before. */
  const tell = (most?: number) => {
    const clay = marks.filter(({ mark }) => mark.shape !== 'bead');
    const swelling = clay.findIndex(({ settled }) => !settled);
    const ripe = swelling < 0 ? clay : clay.slice(0, swelling);
    const { image, count } = sheet.show(
      ripe.map(({ mark }) => mark),
      most,
    );
    const beads = marks.filter(({ mark }) => mark.shape === 'bead');
    const laid: Laid = {
      picture: image,
      known,
      marks: clay.slice(count).map(({ id, mark }) => ({ id, mark })),
      beads: beads.map(({ id, mark: { points, colour, copies } }) => ({
        id,
        x: points[0],
        y: points[1],
        size: points[2],
        colour,
        copies,
        age: 0,
      })),
      ears: marks.map(({ id, mark }) => ({ id, ...earOf(mark), copies: mark.copies, bead: mark.shape === 'bead' })),
    };
    return { laid, whole: count === ripe.length };
  };

  const show = () => {
    clearTimeout(timer);
    const { laid, whole } = tell(AT_ONCE);
    onLay(laid);
    if (!whole) timer = setTimeout(show, REST_MS);
  };

  const setNext = () => {
    setting = undefined;
    const next = marks.find(({ id }) => id === waiting[0]);
    if (!next || (sheet.prepare?.(next.mark) ?? true)) {
      waiting = waiting.slice(1);
      if (next) {
        next.settled = true;
        show();
      }
    }
    if (waiting.length) setting = setTimeout(setNext, STEP_MS);
  };

  const save = (change: Partial<Kept>, grows = false) => {
    kept = { ...kept, ...change };
    onKeep(kept, grows);
  };

  /** Marks keep their identity, so that the sheet sees what is still the same. */
  const read = (fresh = false) => {
    const old = fresh ? [] : marks;
    marks = marksOf(work()).map(({ step, mark }) => old.find((one) => one.step === step) ?? { step, id: --reads, mark, settled: true });
    show();
  };

  const replace = (id: number, change: (mark: Mark) => Mark) => {
    const old = marks.find((one) => one.id === id);
    if (!old) return;
    const mark = readMark(markText(change(old.mark)));
    const step = work().length;
    save(workOn(kept, [...work(), `${old.step}>${markText(mark)}`]));
    marks = [...marks.filter((one) => one !== old), { step, id, mark, settled: true }];
    show();
  };

  const ringAt = (x: number, y: number) => marks.findLast(({ mark }) => mark.shape !== 'bead' && covers(mark, x, y));

  /** Gives a ring the chosen colour. It keeps its place among the others. */
  const tint = (old?: (typeof marks)[number]) => {
    if (!old || old.mark.colour === kept.colour) return;
    const mark = { ...old.mark, colour: kept.colour };
    const next = { step: work().length, id: --reads, mark, settled: true };
    save({ ...workOn(kept, [...work(), `${old.step}=${markText(mark)}`]), tinted: true });
    marks = marks.map((one) => (one === old ? next : one));
    show();
    onTint();
  };

  const back = () => {
    if (!work().length) return;
    save(workOn(kept, work().slice(0, -1)));
    read();
  };

  const another = (change: Partial<Kept>) => {
    save(change);
    read(true);
  };

  return {
    open() {
      if (kept.half) save({ ...workOn(kept, [...work(), kept.half]), half: '' });
      read(true);
    },
    hear(event: DiscEvent) {
      if (event.what === 'half') save({ half: markText(newMark(event.points, kept.colour, kept.copies)) }, kept.half !== '');
      else if (event.what === 'made') {
        const mark = newMark(event.points, event.colour, event.copies);
        known = event.id;
        marks.push({ step: work().length, id: event.id, mark, settled: mark.shape === 'bead' });
        save({ ...workOn(kept, [...work(), markText(mark)]), half: '' });
      } else if (event.what === 'set') {
        waiting.push(event.id);
        if (setting === undefined) setNext();
      } else if (event.what === 'carried') replace(event.id, (mark) => ({ ...mark, points: [event.x, event.y, mark.points[2]] }));
      else if (event.what === 'tapped') {
        const bead = marks.find(({ id }) => id === event.id);
        if (bead && bead.mark.colour !== kept.colour) replace(event.id, (mark) => ({ ...mark, colour: kept.colour }));
      } else if (event.what === 'rests') tint(ringAt(event.x, event.y));
      else if (event.what === 'pushed') save({ heard: true });
      else if (event.what === 'dropped') save({ half: '' });
      else if (event.what === 'back') back();
    },
    /** The newest ring, for those who cannot touch it. */
    tint: () => tint(marks.findLast(({ mark }) => mark.shape !== 'bead')),
    choose: (change: Partial<Pick<Kept, 'colour' | 'copies'>>) => save(change),
    takeDown: (open: number) => another({ open }),
    begin: () => another(begin(kept, [])),
    remove: () => another(remove(kept, [])),
    /** The disc as it stands, for a picture of it. */
    still(disc: Disc) {
      lay(disc, tell(0).laid);
      return disc;
    },
    stop() {
      clearTimeout(timer);
      clearTimeout(setting);
      sheet.free();
    },
  };
}
