// Two threads of a phone, one after the other: the script thread with React, and the UI thread with worklets. Time is virtual.
const phone = {
  now: 1000,
  onUI: false,
  timers: [],
  frames: new Set(),
  mappers: new Set(),
  running: new Set(),
  toUI: [],
  toScript: [],
  jobs: [],
  animationFrames: [],
  gestures: [],
  dirty: false,
  /** What the canvas was asked for. */
  count: { calls: 0, objects: 0, numbers: 0, by: {} },
  /** The views that can be pressed, as last rendered. */
  views: [],
};
// The other fakes read this global when they load, so this one has to be loaded before them.
globalThis.__phone = phone;
// Types into the first view that takes text. The handler waits for the next turn; the result only
// says whether such a view was there.
phone.write = (text) => {
  const found = phone.views.find((props) => props.onChangeText);
  if (found) phone.toScript.push(() => found.onChangeText(text));
  return !!found;
};
phone.press = (name) => {
  // Joins the strings found in nested children, without rendering any component on the way.
  // Numbers count as empty.
  const text = (one) =>
    typeof one === 'string' ? one : Array.isArray(one) ? one.map(text).join('') : one?.props ? text(one.props.children) : '';
  // The start of a label is enough, and the first view in order of rendering wins.
  const found = phone.views.find((props) =>
    [props.label, props.accessibilityLabel, props.title, text(props.children)].some(
      (one) => typeof one === 'string' && one.startsWith(name),
    ),
  );
  if (found) phone.toScript.push(() => (found.onPress || found.onActivate || found.onPressIn)({ nativeEvent: {} }));
  return !!found;
};

// --- Time. Hermes has only whole milliseconds; the rest is told by counting how soon the next one comes. ----------------------
const RealDate = Date;
const realNow = Date.now.bind(Date);
/**
 * Spins until the millisecond changes and returns how many rounds that took, which tells how much
 * of the millisecond was left.
 */
function waitForTick(before = realNow()) {
  let n = 0;
  while (realNow() === before) n++;
  return n;
}
// Goes to the edge of a millisecond first, so that the counts that follow each cover a whole one.
waitForTick();
/**
 * The 13th of 15 sorted counts: near the most rounds that fit, without trusting the two highest.
 */
const perTick = Array.from({ length: 15 }, () => waitForTick()).sort((a, b) => a - b)[12];
phone.measure = (run) => {
  // Under a profiler the waiting loops would fill the profile, so the work is run without being
  // timed.
  if (globalThis.__PROFILE) {
    run();
    return 0;
  }
  waitForTick();
  const from = realNow();
  run();
  const until = realNow();
  // Begun at the edge of 100 and ended within 103 with a quarter of the rounds left, a run took
  // 103 + 1 - 100 - 0.25 = 3.75 ms. The limits keep an unusual count from taking off more than one
  // millisecond or going below zero.
  return Math.max(0, until + 1 - from - Math.min(1, waitForTick(until) / perTick));
};

let sinceReal;
phone.restartClock = () => {
  sinceReal = realNow();
};
phone.restartClock();
/** Within a turn time goes on three times as fast, as on a phone: what works in slices sees how long it takes. */
const now = () => phone.now + 3 * (realNow() - sinceReal);
globalThis.performance = { now };
const FIRST_DAY = RealDate.UTC(2025, 5, 18, 15, 0, 0);
/**
 * Without arguments it gives virtual time, with arguments the real date for them. A real Date
 * object is returned in both cases when called with `new`.
 */
function FakeDate(...given) {
  if (!(this instanceof FakeDate)) return new RealDate(FIRST_DAY + now()).toString();
  return given.length ? new RealDate(...given) : new RealDate(FIRST_DAY + now());
}
FakeDate.now = () => FIRST_DAY + Math.round(now());
FakeDate.UTC = RealDate.UTC;
FakeDate.parse = RealDate.parse;
// Sharing the prototype keeps `instanceof Date` true for the real objects that the constructor
// returns.
FakeDate.prototype = RealDate.prototype;
globalThis.Date = FakeDate;

let seed = 12345;
// The seed is fixed, so each run draws the same numbers in the same order and does the same work.
// The division by 2 to the power of 32 brings them to 0 up to, but not including, 1.
Math.random = () => {
  seed = (seed + 0x6d2b79f5) | 0;
  let t = Math.imul(seed ^ (seed >>> 15), 1 | seed);
  t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
  return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
};

// --- Promises, so that a turn of the loop can be played out at once ------------------------------------------------------------
const job = (run) => phone.jobs.push(run);
/**
 * A promise whose `state` is 0 while open, 1 when fulfilled and 2 when rejected. The `use` of
 * react.js reads `state` and `value` directly.
 */
class Later {
  constructor(run) {
    this.state = 0;
    this.waiting = [];
    const settle = (state) => (value) => {
      // `done` is set by the first answer, while `state` may stay 0 until another promise has
      // settled. Later answers are ignored in that time too.
      if (this.done) return;
      this.done = true;
      if (state === 1 && value && typeof value.then === 'function') {
        value.then(
          (v) => this.end(1, v),
          (e) => this.end(2, e),
        );
      } else this.end(state, value);
    };
    try {
      run(settle(1), settle(2));
    } catch (error) {
      settle(2)(error);
    }
  }
  end(state, value) {
    this.state = state;
    this.value = value;
    for (const tell of this.waiting) job(tell);
    // The check comes two jobs later, so that a handler attached shortly after the rejection still
    // counts.
    if (state === 2 && !this.waiting.length) job(() => job(() => this.waiting.length || print(`Nobody caught: ${value?.stack || value}`)));
  }
  // biome-ignore lint/suspicious/noThenProperty: it stands in for a promise
  then(well, ill) {
    return new Later((resolve, reject) => {
      const tell = () => {
        const answer = this.state === 1 ? well : ill;
        // Without a handler for this outcome, the value or the error passes on unchanged to the
        // next promise.
        if (typeof answer !== 'function') return this.state === 1 ? resolve(this.value) : reject(this.value);
        try {
          resolve(answer(this.value));
        } catch (error) {
          reject(error);
        }
      };
      if (this.state) job(tell);
      // Also done when already settled: the list is not told again, but the check for uncaught
      // errors sees that somebody listens.
      this.waiting.push(tell);
    });
  }
  catch(ill) {
    return this.then(undefined, ill);
  }
  finally(run) {
    return this.then(
      (v) => {
        // The result of `run` is dropped, and the value or error from before goes on, unless `run`
        // itself throws.
        run();
        return v;
      },
      (e) => {
        run();
        throw e;
      },
    );
  }
  static resolve(value) {
    return value instanceof Later ? value : new Later((resolve) => resolve(value));
  }
  static reject(error) {
    return new Later((_, reject) => reject(error));
  }
  static all(list) {
    return new Later((resolve, reject) => {
      // A copy, since its places are overwritten with the results. These keep the order of the
      // list, whichever settles first.
      const all = [...list];
      let left = all.length;
      // With an empty list no callback would ever count down to zero.
      if (!left) resolve([]);
      all.forEach((one, i) => {
        Later.resolve(one).then((value) => {
          all[i] = value;
          if (!--left) resolve(all);
        }, reject);
      });
    });
  }
  static allSettled(list) {
    return Later.all(
      [...list].map((one) =>
        Later.resolve(one).then(
          (value) => ({ status: 'fulfilled', value }),
          (reason) => ({ status: 'rejected', reason }),
        ),
      ),
    );
  }
  static race(list) {
    return new Later((resolve, reject) => {
      // All of them may answer, but only the first one counts, by the `done` of the outer promise.
      for (const one of list) Later.resolve(one).then(resolve, reject);
    });
  }
}
globalThis.Promise = Later;
globalThis.queueMicrotask = job;

let ids = 0;
/**
 * Timers count in virtual time and run only in `phone.turn`, once `phone.now` has reached `at`.
 * Ids are shared with animation frames, so no two are alike.
 */
const timer = (run, ms = 0, every) => {
  phone.timers.push({ id: ++ids, at: phone.now + ms, run, every });
  return ids;
};
globalThis.setTimeout = (run, ms, ...args) => timer(() => run(...args), ms);
globalThis.setInterval = (run, ms) => timer(run, ms, ms);
globalThis.setImmediate = (run) => timer(run, 0);
globalThis.clearTimeout = globalThis.clearInterval = (id) => {
  phone.timers = phone.timers.filter((one) => one.id !== id);
};
globalThis.requestAnimationFrame = (run) => {
  phone.animationFrames.push({ id: ++ids, run });
  return ids;
};
globalThis.cancelAnimationFrame = (id) => {
  phone.animationFrames = phone.animationFrames.filter((one) => one.id !== id);
};
globalThis.console = { log: print, warn: print, error: print, info() {}, debug() {} };
// Fills in what the engine lacks and leaves alone what it has. `defineProperty` keeps the
// additions out of `for...in` loops over arrays and objects.
for (const [owner, name, polyfill] of [
  [Object, 'hasOwn', (o, k) => Object.getOwnPropertyDescriptor(o, k) !== undefined],
  [
    Object,
    'groupBy',
    (list, by) => {
      const out = {};
      for (const one of list) out[by(one)] = [...(out[by(one)] || []), one];
      return out;
    },
  ],
  [
    Array.prototype,
    'at',
    function (i) {
      return this[i < 0 ? this.length + i : i];
    },
  ],
  [
    String.prototype,
    'at',
    function (i) {
      return this[i < 0 ? this.length + i : i];
    },
  ],
  [
    Array.prototype,
    'findLast',
    function (f) {
      for (let i = this.length - 1; i >= 0; i--) if (f(this[i], i, this)) return this[i];
    },
  ],
  [
    Array.prototype,
    'findLastIndex',
    function (f) {
      for (let i = this.length - 1; i >= 0; i--) if (f(this[i], i, this)) return i;
      return -1;
    },
  ],
  [
    Array.prototype,
    'toSorted',
    function (by) {
      return [...this].sort(by);
    },
  ],
  [
    Array.prototype,
    'toReversed',
    function () {
      return [...this].reverse();
    },
  ],
  [
    Array.prototype,
    'with',
    function (i, v) {
      const all = [...this];
      all[i < 0 ? all.length + i : i] = v;
      return all;
    },
  ],
  [
    Array.prototype,
    'toSpliced',
    function (...how) {
      const all = [...this];
      all.splice(...how);
      return all;
    },
  ],
  [
    String.prototype,
    'replaceAll',
    function (a, b) {
      return this.split(a).join(typeof b === 'function' ? b(a) : b);
    },
  ],
])
  if (!owner[name]) Object.defineProperty(owner, name, { value: polyfill, configurable: true, writable: true });

// --- Worklets: their text is evaluated on the UI thread, and what they use is copied there ---------------------------------------
globalThis.atob ||= (text) => {
  const digits = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
  const out = [];
  let bits = 0;
  let held = 0;
  for (let i = 0; i < text.length && text[i] !== '='; i++) {
    // Each digit adds six bits, and a byte leaves as soon as eight are held. For "TQ==", 19 and 16
    // make 1232 with 12 bits; shifted right by 4 that is 77, the letter M. The mask keeps the
    // number from growing.
    held = ((held << 6) | digits.indexOf(text[i])) & 0xffffff;
    bits += 6;
    if (bits < 8) continue;
    bits -= 8;
    out.push(String.fromCharCode((held >> bits) & 255));
  }
  return out.join('');
};
// biome-ignore lint/security/noGlobalEval: the app's own worklets, and a phone evaluates them as well
const evaluate = globalThis.eval;
/**
 * Worklet functions by hash, so that a text is evaluated once, however many closures share it.
 */
const texts = new Map();
/**
 * From a value to its copy on the UI thread, and from a copy to itself. Thus the same value gives
 * the same copy each time, and copying a copy changes nothing.
 */
const copies = new Map();
phone.worklets = 0;
phone.workletChars = 0;
phone.copy = (value) => {
  if (value === null || (typeof value !== 'object' && typeof value !== 'function')) return value;
  // Plain functions and objects marked `__native` are shared by both threads, not copied.
  if (typeof value === 'function' ? value.__workletHash === undefined : value.__native) return value;
  const known = copies.get(value);
  if (known !== undefined) return known;
  if (typeof value === 'function') {
    let text = texts.get(value.__workletHash);
    if (!text) {
      const { code } = value.__initData;
      // The parentheses make it an expression, whose value is the function. The line break keeps a
      // comment at the end of the text from swallowing the closing one.
      text = evaluate(`(${code}\n)`);
      texts.set(value.__workletHash, text);
      phone.worklets++;
      phone.workletChars += code.length;
    }
    // A worklet's text reads its outer variables from `this.__closure` and itself from
    // `this._recur`, so each copy is bound to an object with both.
    const own = { __closure: {} };
    const bound = text.bind(own);
    own._recur = bound;
    bound.__onUI = true;
    // Entered before the closure is copied: a worklet that reaches itself through its closure
    // finds this entry instead of recursing without end.
    copies.set(value, bound);
    copies.set(bound, bound);
    for (const name in value.__closure) own.__closure[name] = phone.copy(value.__closure[name]);
    return bound;
  }
  // Containers too are entered while still empty, so that circular data comes to an end and points
  // to the copy.
  const keep = (copy) => {
    copies.set(value, copy);
    copies.set(copy, copy);
    return copy;
  };
  if (ArrayBuffer.isView(value)) return keep(value.slice());
  if (value instanceof ArrayBuffer) return keep(value.slice(0));
  if (value instanceof RegExp || value instanceof RealDate) return value;
  if (value instanceof Map) {
    const copy = keep(new Map());
    for (const [k, v] of value) copy.set(phone.copy(k), phone.copy(v));
    return copy;
  }
  if (value instanceof Set) {
    const copy = keep(new Set());
    for (const v of value) copy.add(phone.copy(v));
    return copy;
  }
  if (Array.isArray(value)) {
    const copy = keep([]);
    for (let i = 0; i < value.length; i++) copy.push(phone.copy(value[i]));
    return copy;
  }
  const prototype = Object.getPrototypeOf(value);
  // Instances of classes stay as they are, since a plain copy would lose their methods.
  if (prototype !== Object.prototype && prototype !== null) return value;
  const copy = keep({});
  for (const name in value) copy[name] = phone.copy(value[name]);
  return copy;
};

phone.runOnUI = (run) => {
  // Calls may be nested, so the former value is put back, also after an error, and not simply
  // `false`.
  const before = phone.onUI;
  phone.onUI = true;
  try {
    run();
  } finally {
    phone.onUI = before;
  }
};

/** One frame of the UI thread. */
phone.frame = () =>
  phone.runOnUI(() => {
    const { toUI } = phone;
    // The list is replaced before it is run: what is added meanwhile waits for the next frame.
    phone.toUI = [];
    for (const run of toUI) run();
    // Runs over a copy, as a callback may add or remove entries of the set.
    for (const frame of [...phone.frames]) frame(phone.now);
    for (const animation of [...phone.running]) animation(phone.now);
    // One mapper may make another dirty, so it goes round until none is, at most four times. What
    // is still dirty then keeps its mark for the next frame.
    for (let round = 0; round < 4; round++) {
      let any = false;
      for (const mapper of phone.mappers) {
        if (!mapper.dirty) continue;
        // Cleared before the run, so that a change made during it marks the mapper again.
        mapper.dirty = false;
        any = true;
        mapper.run();
      }
      if (!any) break;
    }
  });

/** One turn of the script thread. */
phone.turn = () => {
  const due = phone.timers.filter((one) => one.at <= phone.now);
  for (const one of due) {
    // A timer that ran just before may have cleared this one.
    if (!phone.timers.includes(one)) continue;
    // Counted from when it was due, not from now: an interval of 100 due at 1100 and run at 1108
    // is due again at 1200. It runs at most once a turn, even when several are overdue.
    if (one.every) one.at += Math.max(1, one.every);
    else phone.timers.splice(phone.timers.indexOf(one), 1);
    one.run(phone.now);
  }
  const { animationFrames } = phone;
  // A callback that asks for another animation frame gets it in the next turn, not in this one.
  phone.animationFrames = [];
  for (const { run } of animationFrames) run(phone.now);
  // Handlers, jobs and rendering can each cause more of the others, so they take turns until
  // nothing is left. After 50 rounds the rest waits for the next turn, which ends loops that feed
  // themselves.
  for (let i = 0; i < 50; i++) {
    const { toScript, jobs } = phone;
    phone.toScript = [];
    phone.jobs = [];
    for (const run of toScript) run();
    for (const run of jobs) run();
    if (phone.dirty) phone.render();
    if (!phone.toScript.length && !phone.jobs.length && !phone.dirty) break;
  }
};
module.exports = phone;
