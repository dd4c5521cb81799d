import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '@/kit/controls/Button';
import { Sheet } from '@/kit/controls/Sheet';
import { T } from '@/kit/controls/T';
import { radius, space, useTheme } from '@/kit/look/theme';
import { noonOf } from '@/kit/time/days';

type AlmanacProps = { poems: Readonly<Record<string, string>>; visible: boolean; onClose: () => void };

/** One poem for each day, to leaf through. */
export function Almanac({ poems, visible, onClose }: AlmanacProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title="Almanac">
      <Leaves poems={poems} />
    </Sheet>
  );
}

function Leaves({ poems }: Pick<AlmanacProps, 'poems'>) {
  const theme = useTheme();
  const [back, setBack] = useState(0);
  const days = Object.keys(poems).sort().reverse();
  const day = days[back];
  if (!day) return null;
  const date = noonOf(day).toLocaleDateString(undefined, { day: 'numeric', month: 'long', year: 'numeric' });
  return (
    <View style={[styles.leaf, { backgroundColor: theme.surface2, borderTopColor: theme.sage }]}>
      <View style={styles.head}>
        <IconButton icon="chevron-left" label="Earlier poem" disabled={back >= days.length - 1} onPress={() => setBack(back + 1)} />
        <T variant="label" dim accessibilityLiveRegion="polite">
          {date}
        </T>
        <IconButton icon="chevron-right" label="Later poem" disabled={back === 0} onPress={() => setBack(back - 1)} />
      </View>
      <View style={styles.poem}>
        <T size={26} style={styles.lines}>
          {poems[day]}
        </T>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  leaf: { borderRadius: radius.sm, borderTopWidth: 8, padding: space.sm, marginBottom: space.sm },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  poem: { minHeight: 170, alignItems: 'center', justifyContent: 'center' },
  lines: { fontFamily: 'Fraunces_500Medium' },
});
