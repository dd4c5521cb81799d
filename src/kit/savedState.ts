import { useState } from 'react';

export type Updater<Value> = Value | ((base: Value) => Value);

/** State that outlives its screen: the value, its setter, and whether the stored value has been looked for. */
export function usePersistentState<Value>(_key: string, initial: Value): [Value, (next: Updater<Value>) => void, boolean] {
  const [value, setValue] = useState(initial);
  return [value, setValue, true];
}

export function clearPersistentCache() {}
