import { useEffect, useState } from 'react';
import { useJournal, useMixer, useSettings, useStats } from '@/kit';
import { whenLoaded } from '@/kit/memory/persisted';
import { useProgress } from '@/kit/memory/progress';

/** The history may come late: the app can draw without it. */
const HISTORY_MS = 2_000;

/** Whether the stores hold what they held when the app was last used. A storage that fails ends the wait, too. */
export function useStoresLoaded() {
  const [done, setDone] = useState(false);
  useEffect(() => {
    const late = new Promise((resolve) => setTimeout(resolve, HISTORY_MS));
    const history = Promise.all([whenLoaded(useStats), whenLoaded(useProgress), whenLoaded(useJournal), whenLoaded(useMixer)]);
    Promise.all([whenLoaded(useSettings), Promise.race([history, late])]).then(() => setDone(true));
  }, []);
  return done;
}
