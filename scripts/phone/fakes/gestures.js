/**
 * Stands in for the gesture library by recording handlers instead of recognising touches. A
 * gesture is a proxy on which each chained call stores its function under its own name. While
 * rendering, react.js puts the gestures of the detectors it shows into `phone.gestures`, and
 * `phone.touch` walks that list and calls the handlers that fit. Worklets are run on the UI thread
 * at once, other handlers wait in `phone.toScript` for the next turn.
 */
const phone = globalThis.__phone;
const orAny = require('./orAny.js');
/** A gesture remembers its answers; `phone.gestures` has those that stand on the screen. */
const gesture = (kind, parts) => {
  const own = { __native: true, kind, answers: {}, parts };
  const chain = new Proxy(own, {
    get(_, name) {
      if (name in own) return own[name];
      // A `then` would make a promise take the gesture for another promise and wait for it.
      if (typeof name !== 'string' || name === 'then' || name.startsWith('__')) return undefined;
      return (value) => {
        // `runOnJS` is kept apart, as it decides the thread for all handlers of this gesture.
        // Settings that are not functions are dropped, but the chain goes on.
        if (name === 'runOnJS') own.onScript = value;
        else if (typeof value === 'function') own.answers[name] = value;
        return chain;
      };
    },
  });
  return chain;
};
const together = (...parts) => gesture('many', parts);
const Gesture = { Race: together, Simultaneous: together, Exclusive: together };
for (const kind of ['Manual', 'Pan', 'Tap', 'LongPress', 'Pinch', 'Rotation', 'Native', 'Fling', 'Hover'])
  Gesture[kind] = () => gesture(kind);
const api = {
  __esModule: true,
  Gesture,
  GestureDetector: { __host: true, __gestures: true },
  PointerType: { TOUCH: 0, STYLUS: 1, MOUSE: 2, KEY: 3, OTHER: 4 },
};
/** Gives a finger to everything on the screen that listens. */
phone.touch = (what, id, x, y, way = { dx: 0, dy: 0, vx: 0, vy: 0 }) => {
  const tell = (one) => {
    if (!one?.answers) return;
    // A combined gesture passes the touch to all its parts, so a race has no winner here.
    if (one.parts) return one.parts.forEach(tell);
    const call = (name, event) => {
      const answer = one.answers[name];
      if (!answer) return;
      // Without a worklet hash there is no text to evaluate for the UI thread, so such a handler
      // goes to the script thread.
      if (one.onScript || answer.__workletHash === undefined) phone.toScript.push(() => answer(event));
      else phone.runOnUI(() => phone.copy(answer)(event));
    };
    const finger = { id, x, y, absoluteX: x, absoluteY: y };
    if (one.kind === 'Manual') {
      const event = { changedTouches: [finger], allTouches: [finger], numberOfTouches: 1, pointerType: 0 };
      return call({ down: 'onTouchesDown', move: 'onTouchesMove', up: 'onTouchesUp' }[what], event);
    }
    const event = {
      ...finger,
      translationX: way.dx,
      translationY: way.dy,
      velocityX: way.vx,
      velocityY: way.vy,
      numberOfPointers: 1,
      scale: 1,
      pointerType: 0,
    };
    if (one.kind === 'Pan') {
      if (what === 'down') {
        call('onBegin', event);
        call('onStart', event);
      } else if (what === 'move') {
        call('onChange', event);
        call('onUpdate', event);
      } else {
        call('onEnd', event);
        call('onFinalize', event);
      }
    }
    // A tap is known only when the finger lifts. A way of (6, 7) is about 9.2 long and counts, (8,
    // 8) is about 11.3 and does not.
    if (one.kind === 'Tap' && what === 'up' && Math.hypot(way.dx, way.dy) < 10) {
      call('onBegin', event);
      call('onStart', event);
      call('onEnd', event);
      call('onFinalize', event);
    }
  };
  phone.gestures.forEach(tell);
};
module.exports = orAny(api);
