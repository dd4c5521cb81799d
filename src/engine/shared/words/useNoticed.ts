import { useEffect, useState } from 'react';

/** Whether something has stood long enough to be looked at alone, from when this is first rendered. */
export function useNoticed(ms: number) {
  const [noticed, setNoticed] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setNoticed(true), ms);
    return () => clearTimeout(timer);
  }, [ms]);
  return noticed;
}
