import { useEffect, useState } from 'react';

/** A line about what just happened: `say` it, and it leaves by itself once there was time to read it. */
export function useSaying(ms = 5000) {
  const [said, say] = useState<string>();
  useEffect(() => {
    if (!said) return;
    const timer = setTimeout(() => say(undefined), ms);
    return () => clearTimeout(timer);
  }, [said, ms]);
  return [said, say] as const;
}
