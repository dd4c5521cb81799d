import { flightOf, lightFuse } from './hands';
import {
  BREATH,
  BURN_SECONDS,
  bloomOf,
  DOZEN,
  type Figure,
  type Flight,
  FUSE_SECONDS,
  fitting,
  HOMES,
  type Kept,
  MIDDLE,
  type Place,
  type Show,
} from './show';
import { PATTERNS, patternsIn } from './stars';

/** The first evening in which stars ask to be joined, after so many rockets. */
const STARRY = 1;
const AFTER = 2;
/** Seconds without a hand until somebody in the village lights the fuse: a finale that only waits is none. */
const WAITS = 9;
/** Who has sent up a few and then only looks on finds the fuse laid as well, after so many seconds; and it lies there for a moment before it is lit. */
const FEW = { rockets: 5, quiet: 10, lies: 5 };
/** Seconds without a hand until even the stars stand still. */
const NIGHT = 18;
/** When the village goes to bed: its first window, the time between two, the last one, and when all is quiet. */
const BED = { first: 1.2, each: 0.8, last: 7.6, quiet: 9 };

function keptFigure([ink, wild, x, y, ...places]: number[], n: number): Figure {
  const round = places.length < 2;
  const xs = places.filter((_, i) => i % 2 === 0);
  const ys = places.filter((_, i) => i % 2 === 1);
  return { ink, wild, x, y, round, ...(round ? bloomOf(places[0] ?? n) : { xs, ys: ys.slice(0, xs.length), bloom: 0 }) };
}

export function newShow({ evening, tonight, joined, over }: Kept, place: Place, still: boolean): Show {
  const figures = tonight.map(keptFigure);
  const ready = figures.length >= DOZEN;
  return {
    place,
    still,
    evening,
    patterns: patternsIn(place.high, MIDDLE),
    joined: joined.filter((n) => PATTERNS[n]),
    dots: -1,
    dotted: 0,
    idle: 0,
    seconds: 5 * evening,
    seed: 3 + evening,
    high: place.high,
    flights: [],
    bursts: [],
    smokes: [],
    tonight: figures,
    saved: figures.length,
    free: 0,
    awake: over ? 0 : Math.min(HOMES, 3 + figures.length),
    finale: over || ready ? { phase: over ? 'over' : 'ready', since: 9, cues: [], next: 0 } : undefined,
    events: [],
  };
}

export function keptOf({ evening, tonight, joined, finale }: Show): Kept {
  'worklet';
  return {
    evening,
    joined: [...joined],
    // who leaves while the village goes to bed finds it asleep
    over: finale?.phase === 'over' || finale?.phase === 'bedtime',
    tonight: tonight.slice(-DOZEN).map(({ ink, wild, x, y, xs, ys, round, bloom }) => {
      const row = [ink, Math.round(100 * wild) / 100, Math.round(x), Math.round(y)];
      if (round) row.push(bloom);
      else for (let i = 0; i < xs.length; i++) row.push(Math.round(xs[i]), Math.round(ys[i]));
      return row;
    }),
  };
}

/** A rocket takes a little longer if another one is about to burst. */
function inTurn(show: Show, climbs: number) {
  'worklet';
  const takes = Math.max(climbs, show.free - show.seconds);
  show.free = show.seconds + takes + BREATH;
  return takes;
}

/** Stars that are joined stay so, and everybody comes to the window. */
function join(show: Show, pattern: number) {
  'worklet';
  if (show.joined.includes(pattern)) return;
  show.joined.push(pattern);
  show.dots = -1;
  show.dotted = show.seconds;
  show.awake = HOMES;
  show.events.push({ what: 'joined', pattern });
  show.events.push({ what: 'kept', kept: keptOf(show) });
}

function stepFlight(show: Show, flight: Flight, dt: number) {
  'worklet';
  flight.since += dt;
  const { phase, since, climbs, x, y, size, still, figure } = flight;
  if (phase === 'fuse' && since >= FUSE_SECONDS && show.free - show.seconds < 1.5) {
    flight.phase = 'climb';
    flight.since = 0;
    flight.climbs = inTurn(show, still ? 0.2 : climbs);
    show.events.push({ what: 'climb', x: 0, size });
    if (flight.strays) show.events.push({ what: 'strays' });
  }
  if (phase === 'climb' && since >= climbs) {
    flight.phase = 'burst';
    flight.since = 0;
    if (flight.hangs < 1) show.smokes.push({ x, y, since: 0, size: 60 * Math.sqrt(size), number: flight.number });
    if (show.smokes.length > 16) show.smokes.shift();
    show.events.push({ what: 'burst', x, size, wild: figure.wild });
    if (flight.joins >= 0) join(show, flight.joins);
  }
  if (phase !== 'burst') return;
  if (flight.thundered === 0 && since > 0.5) {
    flight.thundered = 1;
    show.events.push({ what: 'boom', x, size });
    // It wakes somebody.
    if (show.awake < HOMES && !show.finale) {
      show.awake++;
      show.events.push({ what: 'window', x, size: 1 });
    }
  }
  if (flight.thundered === 1 && since > 1.35) {
    flight.thundered = 2;
    show.events.push({ what: 'echo', x: -x, size });
  }
}

function stepFinale(show: Show, dt: number) {
  'worklet';
  const { finale } = show;
  if (!finale) {
    const enough = show.idle > FEW.quiet ? FEW.rockets : DOZEN;
    if (show.tonight.length < enough || show.drawing || show.flights.some(({ phase }) => phase !== 'burst')) return;
    show.finale = { phase: 'ready', since: 0, cues: [], next: 0 };
    show.events.push({ what: 'ready' });
    return;
  }
  finale.since += dt;
  if (finale.phase === 'ready' && show.idle > WAITS && finale.since > FEW.lies) return lightFuse(show);
  if (finale.phase === 'burning' && finale.since > BURN_SECONDS) {
    finale.phase = 'show';
    finale.since = 0;
    show.events.push({ what: 'show' });
  }
  if (finale.phase === 'show') {
    for (let cue = finale.cues[finale.next]; cue && cue.at <= finale.since; cue = finale.cues[++finale.next]) {
      const figure = show.tonight[cue.figure];
      const size = cue.size < 0 ? fitting(figure, -0.84 * cue.size) : cue.size;
      const flight = flightOf(show, figure);
      flight.phase = 'climb';
      flight.climbs = inTurn(show, show.still ? 0.2 : 0.8 + cue.y / 1500);
      flight.x = cue.x;
      flight.y = cue.y;
      flight.size = size;
      flight.lasts = cue.lasts;
      flight.hangs = cue.hangs;
      flight.number += 17 * finale.next;
      show.flights.push(flight);
      show.events.push({ what: 'climb', x: 0, size });
      if (finale.next === finale.cues.length - 1) show.events.push({ what: 'hung' });
    }
    // as soon as the last sparks have sunk
    if (
      finale.next >= finale.cues.length &&
      !show.flights.some(({ hangs, phase, since }) => hangs > 1 && (phase !== 'burst' || since < hangs + 3))
    ) {
      finale.phase = 'bedtime';
      finale.since = 0;
      show.events.push({ what: 'kept', kept: keptOf(show) });
    }
  }
  if (finale.phase !== 'bedtime') return;
  // Window after window goes dark; the last one takes its time.
  const dark = finale.since < BED.first ? 0 : Math.floor((finale.since - BED.first) / BED.each) + 1;
  const awake = Math.max(finale.since > BED.last ? 0 : 1, HOMES - dark);
  if (awake < show.awake) show.events.push({ what: 'window', x: 0, size: 0 });
  show.awake = Math.min(show.awake, awake);
  if (finale.since < BED.quiet) return;
  finale.phase = 'over';
  show.events.push({ what: 'over' });
}

/** On later evenings some stars look as if they wanted to be joined. */
function stepDots(show: Show) {
  'worklet';
  const { evening, finale, tonight, joined, dots, seconds, dotted } = show;
  if (dots >= 0 || finale || evening < STARRY || tonight.length < AFTER || joined.length >= PATTERNS.length) return;
  if (seconds - dotted < 6 || show.flights.length) return;
  for (let n = 0; n < PATTERNS.length; n++) {
    if (joined.includes(n)) continue;
    show.dots = n;
    show.dotted = seconds;
    show.events.push({ what: 'dots' });
    return;
  }
}

export function stepShow(show: Show, dt: number) {
  'worklet';
  show.seconds += dt;
  show.idle = show.drawing || show.flights.length ? 0 : show.idle + dt;
  if (show.drawing) show.drawing.since += dt;
  for (const flight of show.flights) stepFlight(show, flight, dt);
  show.flights = show.flights.filter(({ phase, since, lasts }) => phase !== 'burst' || since < lasts);
  for (const smoke of show.smokes) smoke.since += dt;
  show.smokes = show.smokes.filter(({ since }) => since < 16);
  stepFinale(show, dt);
  stepDots(show);
  if (show.tonight.length === show.saved) return;
  show.saved = show.tonight.length;
  show.events.push({ what: 'kept', kept: keptOf(show) });
}

export function resting({ drawing, flights, smokes, finale, idle }: Show) {
  'worklet';
  const plays = finale && finale.phase !== 'ready' && finale.phase !== 'over';
  return !drawing && !plays && flights.length + smokes.length === 0 && idle > NIGHT;
}
