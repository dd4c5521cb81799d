import { type ReactNode, useMemo } from 'react';
import { View } from 'react-native';
import { AreaContext, useArea } from './area';
import { useHeadroom } from './insets';

/**
 * Art that goes on behind the header: inside it `useArea` is higher by `useHeadroom`. It stands in the body of a `Shell` with
 * `reachesUp`, and takes no touches: what can be tapped keeps to the play area.
 */
export function BehindHeader({ children }: { children: ReactNode }) {
  const { width, height } = useArea();
  const headroom = useHeadroom();
  const area = useMemo(() => ({ width, height: height > 0 ? height + headroom : 0 }), [width, height, headroom]);
  return (
    <View style={{ position: 'absolute', top: -headroom, left: 0, right: 0, bottom: 0, pointerEvents: 'none' }}>
      <AreaContext.Provider value={area}>{children}</AreaContext.Provider>
    </View>
  );
}
