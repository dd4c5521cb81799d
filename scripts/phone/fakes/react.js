// As much of React as a screen needs: it renders everything anew when anything has changed.
const phone = globalThis.__phone;
/**
 * The instance whose component is running. Hooks find their store through it, so they work only
 * while `show` calls a component.
 */
let now;
const FRAGMENT = { __host: true };
const Nothing = Symbol('nothing');

const element = (type, props, key) => ({ __element: true, type, props: props || {}, key });
const jsx = (type, props, key) => element(type, props, key);
const createElement = (type, props, ...children) => {
  const { key, ...rest } = props || {};
  // A single child is passed as it is and several as a list, as in React. Without any,
  // `props.children` stays as given.
  if (children.length) rest.children = children.length === 1 ? children[0] : children;
  return element(type, rest, key);
};

/**
 * Hooks are told apart only by their order: the third call in a render gets the third entry.
 * `make` runs only when the entry is first reached.
 */
const hook = (make) => {
  const at = now.at++;
  if (at === now.hooks.length) now.hooks.push(make());
  return now.hooks[at];
};
/**
 * Missing lists are not the same as anything, so a hook without dependencies runs at each render.
 */
const same = (a, b) => a && b && a.length === b.length && a.every((one, i) => Object.is(one, b[i]));

function useState(first) {
  const owner = now;
  const held = hook(() => {
    const held = { value: typeof first === 'function' ? first() : first };
    held.set = (next) => {
      // An updater gets the latest value, not the one rendered, so several calls in a row add up.
      const value = typeof next === 'function' ? next(held.value) : next;
      if (Object.is(value, held.value)) return;
      held.value = value;
      phone.dirty = true;
      // If set while its own component is running, `show` runs that component again at once;
      // otherwise `dirty` brings about the next rendering.
      owner.again = true;
    };
    return held;
  });
  return [held.value, held.set];
}
const useRef = (value) => hook(() => ({ current: value }));
function useMemo(make, deps) {
  const held = hook(() => ({}));
  // Tests for the key and not the value, because `undefined` may be a result worth keeping.
  if (!('value' in held) || !same(held.deps, deps)) {
    held.value = make();
    held.deps = deps;
  }
  return held.value;
}
const useCallback = (run, deps) => useMemo(() => run, deps);
function useEffect(run, deps) {
  // The mark lets `leave` tell effects from the other hooks when it cleans up.
  const held = hook(() => ({ effect: true }));
  if (held.known && deps && same(held.deps, deps)) return;
  held.known = true;
  held.deps = deps;
  held.next = run;
  // Only noted here; `phone.render` runs it when the whole tree has been shown.
  phone.effects.push(held);
}
const createContext = (first) => {
  // `value` is what holds at the point that rendering has reached. A provider changes it for the
  // time its children are shown.
  const context = { value: first, stack: [] };
  context.Provider = Object.assign((props) => props.children, { __context: context });
  context.__context = context;
  context.Consumer = (props) => props.children(context.value);
  return context;
};
/**
 * A context from any.js has no real value, so it stands for its own value.
 */
const useContext = (context) => (context?.__host ? context : context.value);
function useReducer(reduce, first, init) {
  const [state, set] = useState(() => (init ? init(first) : first));
  return [state, useCallback((action) => set((s) => reduce(s, action)), [])];
}
function useSyncExternalStore(subscribe, read) {
  const [, again] = useState(0);
  const value = read();
  // The counter only forces a rendering; the value itself is read anew each time. It subscribes
  // again only when `subscribe` is another function.
  useEffect(() => subscribe(() => again((n) => n + 1)), [subscribe]);
  return value;
}
function use(thing) {
  if (thing.__context) return thing.value;
  if (thing.state === 1) return thing.value;
  // The promise is asked once, however often the component tries again before it has settled.
  if (!thing.asked) {
    thing.asked = true;
    thing.then(() => {
      phone.dirty = true;
    });
  }
  // Ends the component's run midway, as it cannot go on without the value. `show` recognises this
  // one symbol and lets it pass quietly.
  throw Nothing;
}
const lazy = (load) => {
  let loading;
  return (props) => {
    // The promise is kept outside the component, so all renders share one loading.
    loading ||= load();
    return element(use(loading).default, props);
  };
};

// --- Rendering -----------------------------------------------------------------------------------------------------------------
phone.effects = [];
let root;
const instance = (type, key) => ({ type, key, hooks: [], at: 0, children: new Map() });

/**
 * Ends the effects of a part that goes away, those of its children first.
 */
function leave(one) {
  for (const child of one.children.values()) leave(child);
  for (const held of one.hooks) if (held.effect && held.end) held.end();
}

/**
 * Renders a node and all below it. `parent.children` holds the instances of the last time under
 * their place, which is how state survives a rendering, and `seen` collects the places still in
 * use.
 */
function show(node, parent, place, seen) {
  if (node === null || node === undefined || typeof node !== 'object') return;
  if (Array.isArray(node)) {
    node.forEach((child, i) => {
      // A child with key a gets the place `.$a` and keeps its state when moved; one without gets
      // its index, such as `.2`, and the `$` keeps the two apart.
      show(child, parent, `${place}.${child?.key === undefined || child.key === null ? i : `$${child.key}`}`, seen);
    });
    return;
  }
  if (!node.__element) return;
  let { type, props, key } = node;
  const at = `${place}/${key ?? ''}`;
  let one = parent.children.get(at);
  // Another component at the same place must not inherit the hooks, so the old one is left and a
  // new one begins.
  if (one && one.type !== type) {
    leave(one);
    one = undefined;
  }
  one ||= instance(type, key);
  parent.children.set(at, one);
  seen.add(at);
  const kept = new Set();
  if (type?.__memo) type = type.__memo;
  // A provider names its context in `__context`; a context used directly as a component names
  // itself, which is the next case.
  if (type?.__context && type !== type.__context) {
    const { value } = type.__context;
    type.__context.value = props.value;
    show(props.children, one, '', kept);
    // Put back, so that siblings after the provider see the outer value again.
    type.__context.value = value;
  } else if (type?.__context) {
    const { value } = type;
    type.value = props.value;
    show(props.children, one, '', kept);
    type.value = value;
  } else if (typeof type === 'string' || !type || type.__host) {
    if (type?.__gestures) phone.gestures.push(props.gesture);
    if (props.onPress || props.onActivate || props.onChangeText) phone.views.push(props);
    // Sizes are told once per instance, and as an effect, since the handler may set state. Each
    // view is given the whole area.
    if (props.onLayout && !one.measured) {
      one.measured = true;
      phone.effects.push({ next: () => props.onLayout({ nativeEvent: { layout: { x: 0, y: 0, ...phone.area } } }) });
    }
    if (props.visible !== false) show(props.children, one, '', kept); // a sheet that is closed holds nothing
  } else if (type.prototype?.render) {
    // The object is made once and kept with the instance, and gets the new props each time.
    one.component ||= new type(props);
    one.component.props = props;
    show(one.component.render(), one, '', kept);
  } else {
    const before = now;
    let shown;
    // A component that sets its own state while running is run again with the same hooks, at most
    // 20 times, before its children are shown.
    for (let round = 0; round < 20; round++) {
      now = one;
      one.at = 0;
      one.again = false;
      try {
        shown = type(props);
      } catch (error) {
        // Has to be reset on this way out too, or later hooks would write into the wrong instance.
        now = before;
        if (error !== Nothing) throw error;
        // Returns before the clean-up below, so the children of the last complete rendering keep
        // their state while this one waits.
        return;
      }
      if (!one.again) break;
    }
    now = before;
    show(shown, one, '', kept);
  }
  // What was there last time but was not shown now is ended and forgotten.
  for (const [at, child] of one.children) {
    if (kept.has(at)) continue;
    leave(child);
    one.children.delete(at);
  }
}

// With an element it opens a new screen and ends the effects of the old one; without, it renders
// the present screen again.
phone.render = (next) => {
  if (next) {
    if (root) leave(root.one);
    root = { element: next, one: instance() };
  }
  // Effects may set state, so it renders until nothing is dirty. Gestures and views are collected
  // anew each round, so they are those of the last one.
  for (let round = 0; round < 30; round++) {
    phone.dirty = false;
    phone.gestures = [];
    phone.views = [];
    show(root.element, root.one, '', new Set());
    const { effects } = phone;
    phone.effects = [];
    // In the order they were noted, so those of a component come before those of its children.
    for (const held of effects) {
      // The clean-up of the last run comes before the next run of the same effect.
      if (held.end) held.end();
      const end = held.next();
      held.end = typeof end === 'function' ? end : undefined;
    }
    if (!phone.dirty) return;
  }
  // After 30 rounds it gives up and clears the mark, so that `phone.turn` does not render on and
  // on.
  phone.dirty = false;
};

class Component {
  constructor(props) {
    this.props = props;
    this.state = {};
  }
  setState() {}
}
/**
 * One child, nested lists or none all become one flat list; an absent child gives an empty one.
 */
const list = (children) => (children === undefined || children === null ? [] : [].concat(children).flat(Infinity));
const React = {
  __esModule: true,
  jsx,
  jsxs: jsx,
  createElement,
  Fragment: FRAGMENT,
  Suspense: FRAGMENT,
  StrictMode: FRAGMENT,
  Component,
  PureComponent: Component,
  // Comparing props would save nothing that matters here, as everything is rendered anew.
  memo: (type) => type,
  forwardRef: (render) => (props) => render(props, props.ref),
  lazy,
  use,
  useState,
  useReducer,
  useRef,
  useMemo,
  useCallback,
  useEffect,
  useLayoutEffect: useEffect,
  useInsertionEffect: useEffect,
  useContext,
  createContext,
  createRef: () => ({ current: null }),
  useSyncExternalStore,
  // The number is drawn at each render, but the ref keeps the first, so the id stays the same.
  useId: () => useRef(`id${Math.floor(1e9 * Math.random())}`).current,
  useDeferredValue: (value) => value,
  useTransition: () => [false, (run) => run()],
  startTransition: (run) => run(),
  useImperativeHandle() {},
  useDebugValue() {},
  isValidElement: (one) => !!one?.__element,
  cloneElement: (one, props) => element(one.type, { ...one.props, ...props }, one.key),
  Children: {
    map: (c, f) => list(c).map(f),
    forEach: (c, f) => list(c).forEach(f),
    toArray: list,
    count: (c) => list(c).length,
    only: (c) => c,
  },
};
// Serves default imports and named ones alike.
React.default = React;
module.exports = React;
