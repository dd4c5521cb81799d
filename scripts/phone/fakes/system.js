// What Android gives the whole app when it starts. Views are counted and thrown away; what is not named here answers anything.
const OwnPromise = Promise; // the app may put another in its place
const WINDOW = { width: 412, height: 915, scale: 2.625, fontScale: 1 };
const INSETS = { top: 24, right: 0, bottom: 24, left: 0 };
/**
 * Values are JSON text, as storage hands them out, under the key that `runAsync` looks for.
 */
const STORED = { 'ombri.settings': JSON.stringify({ onboarded: true }) };
/** What a released app does not have. */
const ABSENT = /^(ExpoUpdates|EXDevLauncher|ExpoGo|NativeUnimoduleProxy|DevSettings|RTNGodot)$/;

globalThis.global = globalThis;
globalThis.RN$Bridgeless = true;
globalThis.nativePerformanceNow = Date.now;
// Levels 0 and 1 are dropped.
globalThis.nativeLoggingHook = (text, level) => level > 1 && print(text);

/**
 * A value that can be read, called, constructed, iterated and turned into text or a number without
 * failing. Properties are made at their first reading and then kept, so the same name gives the
 * same object again; each call gives a new one.
 */
function anything() {
  const known = {};
  function thing() {}
  return new Proxy(thing, {
    get(_, key) {
      if (key === Symbol.toPrimitive) return (hint) => (hint === 'number' ? 0 : '');
      if (key === Symbol.iterator) return () => [][Symbol.iterator]();
      if (key === 'prototype') return thing.prototype;
      // With a `then`, awaiting this value would take it for a promise and wait forever. `toJSON`
      // and `$$typeof` would likewise make other code take it for something it is not.
      if (typeof key === 'symbol' || key === 'then' || key === 'toJSON' || key === '$$typeof') return undefined;
      // Asks for own keys only, or names such as `constructor` would be found on the prototype of
      // `known`.
      if (!Object.hasOwn(known, key)) known[key] = anything();
      return known[key];
    },
    set(_, key, value) {
      known[key] = value;
      return true;
    },
    apply: anything,
    construct: anything,
  });
}

/**
 * Known keys win even when their value is undefined, and names in `ABSENT` are undefined in any
 * case. Everything else comes from one `anything`, so it stays the same between readings.
 */
function orAnything(known) {
  const rest = anything();
  return new Proxy(known, {
    get: (_, key) => (ABSENT.test(String(key)) ? undefined : key in known ? known[key] : rest[key]),
  });
}

// --- Time: it passes when nothing else is left to do -----------------------------------------------------------------------------

const hostTimeout = setTimeout;
let clock = 0;
let ids = 0;
let timers = [];
let awake = false;

/**
 * Keeps at most one host timer waiting, however many timers the app sets.
 */
function wake() {
  if (!awake) hostTimeout(runNext, 0);
  awake = true;
}

/**
 * Runs one timer for each turn of the host, the earliest first and equal ones in the order they
 * were set. The clock jumps to its time, so timers for 16 and 5000 ms run right after each other.
 */
function runNext() {
  awake = false;
  const next = timers.sort((a, b) => a.at - b.at || a.id - b.id).shift();
  // Before the call below, so that an error thrown in it does not stop the timers that remain.
  if (timers.length) wake();
  if (!next) return;
  clock = Math.max(clock, next.at);
  next.call();
}

globalThis.setTimeout = (call, ms = 0) => {
  timers.push({ at: clock + ms, id: ++ids, call });
  wake();
  return ids;
};
globalThis.clearTimeout = (id) => {
  timers = timers.filter((one) => one.id !== id);
};
globalThis.requestAnimationFrame = (call) => setTimeout(() => call(clock), 16);
globalThis.cancelAnimationFrame = clearTimeout;
// Intervals never fire: one that did would always leave a timer waiting, and time would run on
// without end.
globalThis.setInterval = () => 0;
globalThis.clearInterval = () => {};

globalThis.nativeRuntimeScheduler = {
  unstable_ImmediatePriority: 1,
  unstable_UserBlockingPriority: 2,
  unstable_NormalPriority: 3,
  unstable_LowPriority: 4,
  unstable_IdlePriority: 5,
  // Work that returns a function is not finished; that function runs as a further timer.
  // Cancelling empties `call`, so a run that is already queued finds nothing to do.
  unstable_scheduleCallback(_, call) {
    const task = { call };
    const run = () => {
      const { call } = task;
      task.call = call?.(false);
      if (task.call) setTimeout(run);
    };
    setTimeout(run);
    return task;
  },
  unstable_cancelCallback(task) {
    task.call = undefined;
  },
  unstable_getCurrentPriorityLevel: () => 3,
  unstable_shouldYield: () => false,
  unstable_requestPaint() {},
  unstable_now: Date.now,
};

// --- Native modules ----------------------------------------------------------------------------------------------------------------

const constants = (values) => orAnything({ getConstants: () => values });
const MODULES = {
  AppState: constants({ initialAppState: 'active' }),
  Appearance: orAnything({ getColorScheme: () => 'light' }),
  DeviceInfo: constants({ Dimensions: { window: WINDOW, screen: WINDOW } }),
  ExceptionsManager: { reportException: ({ message }) => print(message) },
  I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'en_GB' }),
  IntentAndroid: orAnything({ getInitialURL: async () => null }),
  NativeIdleCallbacksCxx: { requestIdleCallback: (call) => setTimeout(call, 50), cancelIdleCallback: clearTimeout },
  NativeMicrotasksCxx: { queueMicrotask: (call) => OwnPromise.resolve().then(call) },
  PlatformConstants: constants({ isTesting: false, Version: 34, Release: '14', reactNativeVersion: { major: 0, minor: 86, patch: 3 } }),
  SourceCode: constants({ scriptURL: 'file:///app.bundle' }),
};
globalThis.__turboModuleProxy = (name) => (ABSENT.test(name) ? null : (MODULES[name] ?? anything()));
globalThis.nativeModuleProxy = orAnything({});
for (const name of ['__workletsModuleProxy', '__reanimatedModuleProxy', 'SkiaApi', 'SkiaViewApi']) globalThis[name] = anything();

/** The app's storage. */
function Statement() {}
// The prototype is itself a proxy, so methods that are not named here are still found on each
// statement.
Statement.prototype = orAnything({
  async runAsync(_, params) {
    // The first bound parameter is taken as the storage key, whatever the SQL says. A key that is
    // not stored gives null for the first row.
    const value = STORED[Object.values(params ?? {})[0]];
    return { lastInsertRowId: 0, changes: 0, firstRowValues: value === undefined ? null : [value] };
  },
  stepAsync: async () => null,
  getAllAsync: async () => [],
  getColumnNamesAsync: async () => ['value'],
});

function Emitter() {}
Emitter.prototype = {
  addListener: () => ({ remove() {} }),
  removeListener() {},
  removeAllListeners() {},
  emit() {},
  listenerCount: () => 0,
};
globalThis.expo = {
  EventEmitter: Emitter,
  NativeModule: Emitter,
  SharedObject: Emitter,
  SharedRef: Emitter,
  getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  uuidv4: () => '0',
  modules: orAnything({
    FileSystem: orAnything({ info: () => ({ exists: false, isDirectory: null }) }),
    ExpoFontUtils: orAnything({ renderToImageAsync: async () => ({ uri: 'file:///sign.png', width: 24, height: 24, scale: 1 }) }),
    ExpoLinking: orAnything({ getLinkingURL: () => null }),
    ExpoSQLite: orAnything({ NativeStatement: Statement }),
    ExponentConstants: orAnything({ executionEnvironment: 'bare', manifest: { name: 'Ombri', slug: 'ombri', scheme: 'ombri' } }),
  }),
};

// --- Views -------------------------------------------------------------------------------------------------------------------------

const callable = {};
// Keeps the maker and does not call it; `startApp` calls the one for `AppRegistry` when it is
// needed.
globalThis.RN$registerCallableModule = (name, make) => {
  callable[name] = make;
};

/** Gets the texts that are new in a picture which is on its way to the screen. */
let onTexts = () => {};
let dispatch;
const fresh = [];
const written = ({ text }) => typeof text === 'string' && fresh.push(text);
const same = (node) => node;
// Nodes hold nothing but their tag, and a clone is the node itself. Only the texts in the props
// are gathered, until the root is completed.
globalThis.nativeFabricUIManager = orAnything({
  registerEventHandler(handler) {
    dispatch = handler;
  },
  createNode(tag, view, _, props, handle) {
    written(props ?? {});
    const frame = { x: 0, y: 0, width: WINDOW.width, height: WINDOW.height };
    // Sent from a timer, so that `createNode` has returned before the event arrives. By then
    // `registerEventHandler` must have been called.
    if (view === 'RNCSafeAreaProvider') setTimeout(() => dispatch(handle, 'topInsetsChange', { insets: INSETS, frame }));
    return { tag };
  },
  cloneNode: same,
  cloneNodeWithNewChildren: same,
  cloneNodeWithNewChildrenAndProps: same,
  cloneNodeWithNewProps(node, props) {
    // A text that changes arrives as new props on a clone, so it has to be gathered here too.
    written(props ?? {});
    return node;
  },
  createChildSet: () => [],
  appendChild: same,
  appendChildToSet() {},
  // `splice` hands over the texts and empties the list in one go, so the next picture starts with
  // none.
  completeRoot: () => onTexts(fresh.splice(0)),
});

// --- What the app's engine has, and the one that can be had as a program lacks -----------------------------------------------------

globalThis.TextEncoder ??= class {
  /**
   * Turns each UTF-8 byte into one character and then into its number: 'é' becomes 195 and 169.
   */
  encode = (text) => Uint8Array.from(unescape(encodeURIComponent(text)), (sign) => sign.charCodeAt(0));
};

// --- The measure -------------------------------------------------------------------------------------------------------------------

/** What each module takes to be evaluated, without those that it asks for. To be called between Metro's runtime and the modules. */
globalThis.watchModules = () => {
  const define = __d;
  const spent = {};
  const open = [];
  let last = 0;
  // Gives the time since the last lap to the innermost open module. If one runs 5 ms, asks for
  // another that takes 20, and runs 3 more, it gets 8 and the other 20.
  const lap = () => {
    const now = Date.now();
    if (open.length) spent[open[open.length - 1]] += now - last;
    last = now;
  };
  globalThis.__d = (evaluate, id, needs) =>
    define(
      (...given) => {
        // Before the new module is opened, so that the time until now goes to the one that asked
        // for it.
        lap();
        spent[id] = 0;
        open.push(id);
        evaluate(...given);
        lap();
        open.pop();
      },
      id,
      needs,
    );
  // Still empty at this point; it fills as modules are evaluated.
  return spent;
};

/** Starts the app, and calls back with the texts of the first picture in which one of them fits. */
globalThis.startApp = (wanted, done) => {
  onTexts = (texts) => {
    if (!texts.some((text) => wanted.test(text))) return;
    // Cleared before `done`, so that it is called for one picture only, even if `done` leads to
    // another.
    onTexts = () => {};
    done(texts);
  };
  callable.AppRegistry().runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
};
