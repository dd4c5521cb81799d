/**
 * Makes zustand stores that get their saved state at once and count as loaded from the start, so
 * `onLoaded` calls back before it returns.
 */
const { create } = require('zustand');
/** Stores begin with what `globalThis.__SAVED` has for them. */
const createPersisted = (name, _fields, _items, make) => {
  const store = create(make);
  store.setState(globalThis.__SAVED?.[name] || {});
  const onLoaded = (tell) => {
    tell(store.getState());
    return () => {};
  };
  store.persist = { hasLoaded: () => true, onLoaded };
  return store;
};
module.exports = { __esModule: true, createPersisted, useLoaded: () => true, whenLoaded: (store) => Promise.resolve(store.getState()) };
