import { useState } from 'react';

/**
 * What somebody had typed into a field before one of the `offers` took its place, the latest first: to be offered beside them as
 * the way back.
 */
export function useOwnWords(value: string, offers: readonly string[]): readonly string[] {
  const [own, setOwn] = useState<readonly string[]>([]);
  const [last, setLast] = useState(value);
  if (value !== last) {
    setLast(value);
    if (offers.includes(value) && last.trim() && !offers.includes(last)) setOwn([last, ...own.filter((words) => words !== last)]);
    else if (value === '') setOwn(own.filter((words) => words !== last)); // sent, or deleted
  }
  return own.filter((words) => words !== value);
}
