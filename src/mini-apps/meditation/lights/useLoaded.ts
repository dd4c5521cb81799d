import { useEffect, useState } from 'react';
import { scheduleOnUI } from 'react-native-worklets';

/**
 * Art that is loaded once and drawn at any size, so that it stays when a keyboard takes room. `load` and `free`, a worklet, are
 * functions of a module.
 */
export function useLoaded<Art extends object>(load: () => Promise<Art>, free: (art: Art) => void): Art | undefined {
  const [loaded, setLoaded] = useState<{ art: Art; load: unknown }>();
  useEffect(() => {
    let wanted = true;
    const loading = load();
    loading.then((art) => wanted && setLoaded({ art, load })).catch(() => {}); // the words are enough to follow
    return () => {
      wanted = false;
      loading.then((art) => scheduleOnUI(free, art)).catch(() => {});
    };
  }, [load, free]);
  return loaded?.load === load ? loaded.art : undefined;
}
