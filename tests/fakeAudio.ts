/** An audio graph whose clock tests move by hand, and of which they see every sound. Stands in for `@/platform/audio`. */

type Event = { time: number; value: number; ramp?: boolean };

/**
 * Keeps what is scheduled as a list in order of time, and works out a value only when `at` is
 * asked. Until the first event has come, `value` holds.
 */
class Param {
  events: Event[] = [];
  value = 1;
  setValueAtTime(value: number, time: number) {
    this.add({ time, value });
  }
  linearRampToValueAtTime(value: number, time: number) {
    this.add({ time, value, ramp: true });
  }
  /**
   * Jumps to the target at once: the curve towards it is left out, so a test reads the final value
   * from `time` on.
   */
  setTargetAtTime(value: number, time: number) {
    this.add({ time, value });
  }
  cancelScheduledValues(time: number) {
    this.events = this.events.filter((event) => event.time < time);
  }
  /** A line under way ends at that time, where it is by then. */
  cancelAndHoldAtTime(time: number) {
    // Read before the events are cancelled, since the ramp's end is needed for it. A ramp from 0
    // at 0 s to 1 at 4 s, held at 1 s, becomes a ramp that ends there at 0.25.
    const value = this.at(time);
    const underWay = this.events.find((event) => event.time > time)?.ramp;
    this.cancelScheduledValues(time);
    if (underWay) this.add({ time, value, ramp: true });
  }
  at(time: number) {
    const past = this.events.filter((event) => event.time <= time).at(-1);
    const next = this.events.find((event) => event.time > time);
    const from = past?.value ?? this.value;
    // Between two events the value moves only if the later one is a ramp. A ramp with nothing
    // before it has no point to start from, so the value stays until the ramp's own time.
    if (!next?.ramp || !past) return from;
    return from + ((next.value - from) * (time - past.time)) / (next.time - past.time);
  }
  private add(event: Event) {
    // The sort is stable: of two events at the same time the one added last stays last, and `at`
    // takes that one.
    this.events = [...this.events, event].sort((a, b) => a.time - b.time);
  }
}

/**
 * One class plays every kind of node, so a gain also has a buffer and a source also has a gain. It
 * has one way out: a second `connect` replaces the first.
 */
class Node {
  to?: Node;
  gain = new Param();
  offset = new Param();
  playbackRate = new Param();
  frequency = new Param();
  Q = new Param();
  buffer?: { file: string; duration: number };
  loop = false;
  startedAt = Infinity;
  position = 0;
  stopsAt = Infinity;
  onEnded?: () => void;
  connect(to: Node) {
    this.to = to;
  }
  disconnect() {
    this.to = undefined;
  }
  start(when = 0, position = 0) {
    this.startedAt = Math.max(when, graph.currentTime);
    this.position = position;
    started.push(this);
  }
  stop(when = 0) {
    this.stopsAt = Math.max(when, graph.currentTime);
  }
}

let started: Node[] = [];
const destination = new Node();

const graph = {
  currentTime: 0,
  state: 'running',
  destination,
  createGain: () => new Node(),
  createBufferSource: () => new Node(),
  createConstantSource: () => new Node(),
  createBiquadFilter: () => new Node(),
  // The same 10 seconds after which `heard` drops a sound that does not loop.
  decodeAudioData: async (file: string) => ({ file, duration: 10 }),
  resume: async () => {},
  suspend: async () => {},
};

export const audio = { context: () => graph, awake: () => true, playOn: jest.fn() };

const arrives = (node?: Node): boolean => node !== undefined && (node === destination || arrives(node.to));

/** What can be heard now. */
export const heard = () =>
  started
    .filter((node) => node.buffer && arrives(node) && node.startedAt <= graph.currentTime && node.stopsAt > graph.currentTime)
    .filter((node) => node.loop || node.startedAt + 10 / node.playbackRate.value > graph.currentTime)
    .map((node) => ({
      file: node.buffer?.file,
      volume: Number(node.to?.gain.at(graph.currentTime).toFixed(2)),
      rate: node.playbackRate.at(graph.currentTime),
    }));

/** Lets time pass for the audio clock alone, as on a locked phone. */
export async function audioPasses(ms: number) {
  const end = graph.currentTime + ms / 1000;
  for (;;) {
    // Looked up anew in each round, because an `onEnded` may start or stop other nodes. The
    // earliest stop comes first, and the clock stands at that moment when its handler runs.
    const next = started.filter((node) => node.stopsAt <= end).sort((a, b) => a.stopsAt - b.stopsAt)[0];
    if (!next) break;
    graph.currentTime = Math.max(graph.currentTime, next.stopsAt);
    // Taken out before its handler is called, or the next round would find it again.
    started = started.filter((node) => node !== next);
    next.onEnded?.();
  }
  graph.currentTime = end;
  for (let i = 0; i < 10; i++) await Promise.resolve(); // what is being read arrives
}

/** Lets time pass for everything. */
export async function passes(ms: number) {
  for (let i = 0; i < 10; i++) await Promise.resolve();
  await audioPasses(ms);
  // Timers come last, so their callbacks already see the audio clock at the end of the span.
  jest.advanceTimersByTime(ms);
}

export const silence = () => {
  // Forgets the sounds but leaves the clock where it is, so a later test must not count on
  // starting at 0.
  started = [];
};
