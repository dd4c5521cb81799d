// Shared values, mappers and frames, all on the one thread there is here; phone.js says when.
const phone = globalThis.__phone;
const orAny = require('./orAny.js');
const { useEffect, useState, useMemo } = require('react');

class Shared {
  constructor(first) {
    // `_value` holds the bare value, and reading it skips the accessor. `users` lists the mappers
    // that watch it.
    this._value = phone.copy(first);
    this.users = [];
  }
  get value() {
    return this._value;
  }
  set value(next) {
    // Off the UI thread the change is queued. A plain value also shows at once to script readers,
    // while an animation leaves `_value` as it was until the queue runs.
    if (!phone.onUI) {
      const copied = next?.__animation ? next : phone.copy(next);
      phone.toUI.push(() => this.take(copied));
      // The script thread reads what it has set in tests and first renders.
      if (!next?.__animation) this._value = copied;
      return;
    }
    this.take(next);
  }
  /**
   * Where every new value or animation arrives on the UI side. The step still running is dropped
   * first, or two steps would go on writing to the same value.
   */
  take(next) {
    if (this.animation) {
      phone.running.delete(this.animation);
      this.animation = undefined;
    }
    if (next?.__animation) {
      // `start` is handed the present value and returns the function for one frame, which sets the
      // value through its callback and answers true once it has ended.
      const run = next.start(this._value);
      const step = (now) => {
        const ended = run(now, (value) => {
          this._value = value;
          this.tell();
        });
        if (ended) phone.running.delete(step);
      };
      this.animation = step;
      phone.running.add(step);
      return;
    }
    // An equal primitive wakes nobody. An object goes on even when it is the same one, since its
    // fields may have changed in place.
    if (Object.is(next, this._value) && typeof next !== 'object') return;
    this._value = next;
    this.tell();
  }
  /**
   * Only marks the mappers as dirty; running them is left to whoever goes through `phone.mappers`.
   */
  tell() {
    for (let i = 0; i < this.users.length; i++) this.users[i].dirty = true;
  }
  get() {
    return this.value;
  }
  set(next) {
    // The function form is worked out right here from the present `_value`, not later in the
    // queue.
    this.value = typeof next === 'function' && !next.__animation ? next(this._value) : next;
  }
  modify(how, force = true) {
    if (phone.onUI) {
      this._value = how ? how(this._value) : this._value;
      if (force) this.tell();
      return;
    }
    // Unlike the setter, nothing changes for script readers until the queue runs. `phone.onUI`
    // must be true by then, or the call would queue itself again.
    const copied = phone.copy(how);
    phone.toUI.push(() => this.modify(copied, force));
  }
  addListener() {}
  removeListener() {}
}
Shared.prototype.__native = true;

const makeMutable = (first) => new Shared(first);
/**
 * The initializer of `useState` runs on the first render only, so later renders get the same
 * object and their `first` is ignored.
 */
const useSharedValue = (first) => useState(() => makeMutable(first))[0];
const startMapper = (run, inputs = []) => {
  // Born dirty, so that it is due for a first run before any input has changed.
  const mapper = { run: phone.copy(run), dirty: true };
  const watched = (one) => {
    if (one instanceof Shared) one.users.push(mapper);
    else if (Array.isArray(one)) one.forEach(watched);
    else if (one && Object.getPrototypeOf(one) === Object.prototype) Object.values(one).forEach(watched);
  };
  // Arrays and plain objects are searched to any depth, so the inputs must not contain themselves.
  // A value found twice is listed twice, which only sets the flag twice.
  watched(inputs);
  mapper.inputs = inputs;
  phone.mappers.add(mapper);
  return mapper;
};
const stopMapper = (mapper) => {
  phone.mappers.delete(mapper);
  const forget = (one) => {
    if (one instanceof Shared) one.users = one.users.filter((user) => user !== mapper);
    else if (Array.isArray(one)) one.forEach(forget);
  };
  forget(mapper.inputs);
};
/**
 * Finds the shared values a worklet closes over, up to three levels down. With a closure of { a: {
 * b: { c: shared } } } it is found at depth 3; one level deeper it is missed, because objects at
 * depth 3 are no longer opened.
 */
const inputsOf = (worklet) => {
  const found = [];
  const look = (one, deep) => {
    if (one instanceof Shared) found.push(one);
    else if (one && deep < 3 && (Array.isArray(one) || (typeof one === 'object' && Object.getPrototypeOf(one) === Object.prototype)))
      for (const name in one) look(one[name], deep + 1);
  };
  look(worklet.__closure || {}, 0);
  return found;
};
/**
 * Shared by derived values, styles and props: a mapper writes the worklet's answer into one shared
 * value. Without `deps`, the closed-over values decide when the mapper is replaced, so a new
 * worklet with equal ones is not taken up.
 */
function useDerived(worklet, deps, answer) {
  const shared = useSharedValue(undefined);
  const key = deps || Object.values(worklet.__closure || {});
  useMemo(() => {
    // A derived value gets its first answer while rendering, written straight to `_value` so that
    // nothing is queued and no mapper woken. A style stays undefined until its mapper has run.
    if (shared._value === undefined && answer !== 'style') {
      const first = phone.copy(worklet);
      phone.runOnUI(() => (shared._value = first()));
    }
  }, []);
  useEffect(() => {
    const run = phone.copy(worklet);
    const mapper = startMapper(() => (shared.value = run()), inputsOf(worklet));
    return () => stopMapper(mapper);
  }, key);
  return shared;
}

/**
 * Moves evenly from start to end and takes no notice of an easing. From 0 to 100 in 300 ms, 75 ms
 * gives t = 0.25 and the value 25. Anything but two numbers keeps the old value until t is 1 and
 * then jumps.
 */
const timing = (to, { duration = 300 } = {}, done) => {
  const end = phone.copy(done);
  return {
    __animation: true,
    start(from) {
      // Read at the start and not when the animation is made, so a later step of a sequence counts
      // its time from its own turn.
      const begun = phone.now;
      return (now, set) => {
        const t = duration ? Math.min(1, (now - begun) / duration) : 1;
        set(typeof from === 'number' && typeof to === 'number' ? from + (to - from) * t : t < 1 ? from : to);
        if (t === 1 && end) end(true);
        return t === 1;
      };
    },
  };
};
const asAnimation = (one) => (one?.__animation ? one : timing(one, { duration: 0 }));
/**
 * Arguments that are not animations are left out, and at least one must remain, as `start` begins
 * with the first.
 */
const sequence = (...steps) => {
  const all = steps.filter((one) => one?.__animation);
  return {
    __animation: true,
    start(from) {
      let i = 0;
      let held = from;
      let run = all[0].start(from);
      return (now, set) => {
        const ended = run(now, (v) => {
          // The last value that was set becomes the start of the next step. A step that sets
          // nothing, such as the wait in `delay`, passes on the value it got.
          held = v;
          set(v);
        });
        if (!ended) return false;
        if (++i === all.length) return true;
        // The next step is started in the frame that ended the one before, but first run in the
        // following frame.
        run = all[i].start(held);
        return false;
      };
    },
  };
};
const delay = (ms, then) =>
  sequence(
    {
      __animation: true,
      start: (_from) => {
        const begun = phone.now;
        return (now) => now - begun >= ms;
      },
    },
    asAnimation(then),
  );
/**
 * Each round starts again from the same `from`; going back and forth is not played. With `times`
 * at 0 or below, `n` never matches it and the animation goes on until it is replaced or cancelled.
 */
const repeat = (one, times = 2, _reverse = false, done) => {
  const end = phone.copy(done);
  return {
    __animation: true,
    start(from) {
      let n = 0;
      let run = one.start(from);
      return (now, set) => {
        if (!run(now, set)) return false;
        if (++n === times) {
          if (end) end(true);
          return true;
        }
        run = one.start(from);
        return false;
      };
    },
  };
};

/**
 * Every property is a function that gives the same proxy back, so a chain of settings of any
 * length ends in a usable value.
 */
const entering = new Proxy(() => {}, {
  get: (_, name) => (name === '__native' ? true : name === Symbol.toPrimitive ? () => '' : () => entering),
  apply: () => entering,
  construct: () => entering,
});
const host = { __host: true };
/**
 * The names listed take parameters and so return a curve when called; any other name is the curve
 * itself. Both give t back unchanged.
 */
const Easing = new Proxy(
  {},
  {
    get: (_, name) =>
      ['bezier', 'out', 'in', 'inOut', 'poly', 'back', 'elastic', 'steps'].includes(name)
        ? () => Object.assign((t) => t, { __native: true })
        : (t) => t,
  },
);

const api = {
  __esModule: true,
  default: new Proxy({}, { get: (_, name) => (name === 'createAnimatedComponent' ? (type) => type : host) }),
  makeMutable,
  useSharedValue,
  startMapper,
  stopMapper,
  isSharedValue: (one) => one instanceof Shared,
  useDerivedValue: (worklet, deps) => useDerived(worklet, deps),
  useAnimatedStyle: (worklet, deps) => useDerived(worklet, deps, 'style'),
  useAnimatedProps: (worklet, deps) => useDerived(worklet, deps, 'style'),
  useAnimatedReaction(prepare, react, deps) {
    useEffect(
      () => {
        const first = phone.copy(prepare);
        const second = phone.copy(react);
        // The first reaction gets null as the value before, and so does the first one after `deps`
        // have changed.
        let before = null;
        const mapper = startMapper(() => {
          const next = first();
          second(next, before);
          before = next;
        }, inputsOf(prepare));
        return () => stopMapper(mapper);
      },
      deps || Object.values(prepare.__closure || {}),
    );
  },
  useFrameCallback(worklet, autostart = true) {
    // One object for all renders, so the active flag outlives a change of worklet, when the effect
    // below makes a new frame function.
    const held = useMemo(() => ({ active: autostart }), []);
    useEffect(() => {
      const run = phone.copy(worklet);
      const begun = phone.now;
      let last;
      held.frame = (now) => {
        // Frames at 16 and 32 report null and then 16 as the time since the previous one.
        run({ timestamp: now, timeSincePreviousFrame: last === undefined ? null : now - last, timeSinceFirstFrame: now - begun });
        last = now;
      };
      if (held.active) phone.frames.add(held.frame);
      return () => phone.frames.delete(held.frame);
    }, [worklet]);
    return useMemo(
      () => ({
        setActive(active) {
          held.active = active;
          // Before the effect has run there is no frame function yet; the flag is kept and the
          // effect acts on it.
          if (held.frame) phone.frames[active ? 'add' : 'delete'](held.frame);
        },
        get isActive() {
          return held.active;
        },
        callbackId: 1,
      }),
      [],
    );
  },
  withTiming: timing,
  withSpring: (to, _, done) => timing(to, { duration: 500 }, done),
  withDecay: () => timing(0, { duration: 0 }),
  withSequence: sequence,
  withDelay: delay,
  withRepeat: repeat,
  cancelAnimation: (shared) => {
    if (shared.animation) phone.running.delete(shared.animation);
  },
  Easing,
  ReduceMotion: { System: 'system', Always: 'always', Never: 'never' },
  useReducedMotion: () => false,
  // Picks the segment x lies in, then goes on in a straight line beyond both ends. With input [0,
  // 10, 20] and output [0, 100, 300], x = 15 gives 100 + 200 * 0.5 = 200, and x = 25 gives 400.
  interpolate: (x, input, output) => {
    let i = 1;
    while (i < input.length - 1 && x > input[i]) i++;
    const t = (x - input[i - 1]) / (input[i] - input[i - 1]);
    return output[i - 1] + (output[i] - output[i - 1]) * t;
  },
  interpolateColor: (_, __, colours) => colours[0],
  useAnimatedRef: () => ({ current: null }),
  scheduleOnRN: (run, ...args) => {
    phone.toScript.push(() => run(...args));
  },
  scheduleOnUI: (run, ...args) => {
    // The function and its arguments go through `phone.copy` at the time of the call, not when the
    // queue gets to them.
    const copied = phone.copy(run);
    const given = args.map(phone.copy);
    phone.toUI.push(() => copied(...given));
  },
  runOnUI:
    (run) =>
    (...args) =>
      api.scheduleOnUI(run, ...args),
  runOnJS:
    (run) =>
    (...args) =>
      api.scheduleOnRN(run, ...args),
};
for (const name of [
  'FadeIn',
  'FadeOut',
  'FadeInDown',
  'FadeOutLeft',
  'FadeInRight',
  'FadeInUp',
  'FadeOutUp',
  'FadeOutDown',
  'LinearTransition',
])
  api[name] = entering;
module.exports = orAny(api);
