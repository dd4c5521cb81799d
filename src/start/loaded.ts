import { useEffect, useState } from 'react';
import { useJournal, useMixer, useSettings, useStats } from '@/kit';
import { whenLoaded } from '@/kit/memory/persisted';
import { useProgress } from '@/kit/memory/progress';

/** The history may come late: the app can draw without it. */
const HISTORY_MS = 2_000;
/** Whatever the phone is busy with, nobody waits longer for the first screen. What is missing comes when it can be read. */
const LONGEST_MS = 5_000;

/** Whether the app can show itself: the stores hold what they held when it was last used, and its fonts are there. */
export function useReady(fonts: boolean) {
  const [stores, setStores] = useState(false);
  const [late, setLate] = useState(false);
  useEffect(() => {
    const history = [useStats, useProgress, useJournal, useMixer].map((store) => whenLoaded<unknown>(store, HISTORY_MS));
    Promise.all([whenLoaded(useSettings), ...history]).then(() => setStores(true));
    const timer = setTimeout(() => setLate(true), LONGEST_MS);
    return () => clearTimeout(timer);
  }, []);
  return late || (stores && fonts);
}
