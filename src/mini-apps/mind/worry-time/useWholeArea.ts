import { useState } from 'react';
import { useArea } from '@/kit';

/** The area as it is without a keyboard. */
export function useWholeArea() {
  const area = useArea();
  const [whole, setWhole] = useState(area);
  if (area.width !== whole.width || area.height > whole.height) setWhole(area);
  return whole;
}
