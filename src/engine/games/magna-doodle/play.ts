import type { Sheet } from '../../shared/strokes/sheet';
import { begin, remove, type Shelf, workOn } from '../../shared/strokes/works';
import { COMING, GUESTS } from './guests';
import { face, gift } from './help';
import { ENOUGH, type Mark, markText, readMark, type Tool, trimmed, type Visit, visible, visitOn, type Work, without } from './marks';
import type { BoardEvent, Laid } from './world';

export type Kept = Shelf<Work> & {
  tool: Tool;
  /** Where the slide was left, as a share of the board. */
  slide: number;
  /** How often the whole board has been cleared, and how many guests have come. */
  pulls: number;
  guests: number;
  /** What two fingers took back, until something else happens on the board. */
  taken: Work;
  /** Those who have gone with what they got, until all of them come back for a photograph. */
  friends: Work[];
};

export const NEW: Kept = { works: [[]], open: 0, tool: 'pen', slide: 0, pulls: 0, guests: 0, taken: [], friends: [] };

/** Somebody stays behind after the first time, and then every other time: in between the board is one's own. */
const comesAfter = (pulls: number) => pulls % 2 === 1;

/** So many are on a photograph. */
const FRIENDS = 4;

/** Marks that are painted at once; more of them come one after another. */
const AT_ONCE = 8;
const REST_MS = 20;
/** A short wait for the whole picture is better than strokes that vanish and come back. */
const WORTH_WAITING = 32;
/** Dust that has just come up is drawn by the board itself until it lies still. */
const SETTLES_MS = 260;

type Tools = {
  sheet: Sheet<string>;
  onLay: (laid: Omit<Laid, 'guest'> & { visit?: Visit }) => void;
  /** While a line only grows, nothing else has to be told of it. */
  onKeep: (kept: Kept, grows: boolean) => void;
  /** Somebody has come, or has got what they lacked. */
  onVisit: (guest: number, warm: boolean) => void;
  /** The slide shall glide back. */
  onReturn: (to: number) => void;
};

/** Whoever goes content is a friend, with all that was drawn for them. One who was brought back and goes once more still is one. */
function withFriend(friends: Work[], board: Work) {
  if (!visitOn(board)?.warm) return friends;
  const others = friends.filter(([name]) => name !== board[0]);
  return [...(others.length < FRIENDS ? others : []), board];
}

/** The drawing on the board and the shelf: what is kept, and what the board is told. */
export function newPlay(first: Kept, { sheet, onLay, onKeep, onVisit, onReturn }: Tools) {
  let kept = first;
  let known = 0;
  let gone = 0;
  /** The last mark is a wipe that can still be pushed back: the board itself hides what it has taken. */
  let open = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const work = () => kept.works[kept.open];
  const finished = () => (open ? work().slice(0, -1) : work());
  const save = (change: Partial<Kept>, grows = false) => {
    kept = { ...kept, ...change };
    onKeep(kept, grows);
  };
  const draw = (next: Work, change: Partial<Kept> = {}, grows = false) => save({ ...workOn(kept, next), taken: [], ...change }, grows);

  const show = () => {
    clearTimeout(timer);
    timer = undefined;
    const marks = visible(finished());
    const { image, count } = sheet.show(marks, AT_ONCE);
    const left = marks.length - count;
    if (left > 0) timer = setTimeout(show, REST_MS);
    if (left > 0 && left < WORTH_WAITING) image.dispose();
    else onLay({ picture: image, known: left > 0 ? 0 : known, gone, visit: visitOn(work()) });
  };
  const showSoon = () => {
    timer ??= setTimeout(show, SETTLES_MS);
  };

  const slid = (from: number, at: number) => {
    const before = finished();
    open = at - from > 0.004;
    draw(open ? [...before, markText({ what: 'wipe', from, to: at })] : before, { slide: at });
  };

  const clear = (from: number) => {
    const before = finished();
    open = false;
    const whole = from < 0.03;
    const pulls = kept.pulls + (whole ? 1 : 0);
    const comes = whole && comesAfter(pulls) && !visitOn(before)?.warm;
    const guest = COMING[kept.guests % GUESTS.length];
    const friends = whole ? withFriend(kept.friends, visible(before)) : kept.friends;
    const photo = friends !== kept.friends && friends.length === FRIENDS;
    // A bare board that is wiped once more still remembers the drawing before.
    const marks: Mark[] = visible(before).length > 0 ? [{ what: 'wipe', from: whole ? 0 : from, to: 1 }] : [];
    if (comes) marks.push({ what: 'guest', guest, more: marks.length > 0 });
    if (photo) marks.push({ what: 'photo', friends, more: true });
    draw(trimmed([...before, ...marks.map(markText)]), { slide: 0, pulls, guests: kept.guests + (comes ? 1 : 0), friends });
    show();
    if (comes) onVisit(guest, false);
  };

  /** Whoever has got enough of what they lacked is warm from then on. */
  const add = (mark: Mark, grows = false) => {
    const next = [...work(), markText(mark)];
    const visit = (mark.what === 'magnet' || !grows) && visitOn(next); // what is drawn is looked at when it is finished
    if (visit && !visit.warm && visit.given >= ENOUGH) {
      next.push(markText({ what: 'warm', guest: visit.guest, more: true }));
      onVisit(visit.guest, true);
    }
    draw(next, {}, grows);
    showSoon();
  };

  const addPart = ({ id, tool, points, more, grows }: BoardEvent & { what: 'part' }) => {
    known = id;
    add(tool === 'pen' ? { what: tool, points, more } : { what: tool, points, more, guest: visitOn(work())?.guest ?? -1 }, grows);
  };

  const back = (fingers: boolean) => {
    const last = work().at(-1);
    if (last === undefined) return;
    const mark = readMark(last);
    const left = without(work());
    draw(left, { taken: fingers ? work().slice(left.length) : [] });
    if (open && mark.what === 'wipe') {
      open = false;
      save({ slide: mark.from });
      onReturn(mark.from);
    } else show();
  };

  const another = (change: Partial<Kept>) => {
    open = false;
    save({ ...change, slide: 0, taken: [] });
    onReturn(0);
    show();
  };

  return {
    show,
    hear(event: BoardEvent) {
      if (event.what === 'part') addPart(event);
      else if (event.what === 'down') {
        gone = event.gone;
        if (!open) return;
        open = false;
        show();
      } else if (event.what === 'slid') slid(event.from, event.at);
      else if (event.what === 'cleared') {
        gone = event.gone;
        clear(event.from);
      } else if (event.what === 'took') save({ tool: event.tool });
      else if (event.what === 'back') back(event.fingers);
    },
    /** Brings back what two fingers took. */
    redo() {
      draw([...work(), ...kept.taken]);
      show();
    },
    takeDown: (which: number) => another({ open: which }),
    begin: () => another(begin(kept, [])),
    remove: () => another(remove(kept, [])),
    /** Draws a face, or gives somebody what they lack, for those who cannot draw it. */
    help() {
      const visit = visitOn(work());
      for (const mark of visit && !visit.warm ? gift(visit.guest) : face(visible(work()).length)) add(mark);
    },
    /** The finished strokes, for a picture of the board. */
    still: () => sheet.show(visible(finished()), 0).image,
    stop() {
      clearTimeout(timer);
      sheet.free();
    },
  };
}
