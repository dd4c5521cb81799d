const UNDEFINED = new Set(['then', 'prototype', '__memo', '__context', '__gestures', '__workletHash', '__esModule']);

/** Takes every call and answers every question with more of itself; as a component it shows its children. */
const any = () => {
  const known = {};
  return new Proxy(() => {}, {
    get(_, name) {
      if (name === '__host' || name === '__native') return true;
      if (UNDEFINED.has(name)) return undefined;
      if (name === Symbol.toPrimitive) return () => 0;
      if (name === Symbol.iterator) return () => [any(), any(), any()][Symbol.iterator]();
      if (name === 'length') return 0;
      known[name] ||= any();
      return known[name];
    },
    set(_, name, value) {
      known[name] = value;
      return true;
    },
    has: () => true,
    apply: () => any(),
    construct: () => any(),
  });
};
module.exports = any();
