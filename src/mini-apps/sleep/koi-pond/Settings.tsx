import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { radius, space, T, useTheme } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { COUNTS, PETALS, SOUNDS, TIMES } from './data';
import { growth, ROSTER, VARIETIES } from './sim';
import { useSaved } from './useSaved';

export function Settings() {
  const [{ theme, count, sound, petals, eaten }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <Choice label="Time of day" options={TIMES} value={theme} onChange={(theme) => save((s) => ({ ...s, theme }))} />
      <Choice label="Koi in the pond" options={COUNTS} value={count} onChange={(count) => save((s) => ({ ...s, count }))} />
      <Choice label="Sound" options={SOUNDS} value={sound} onChange={(sound) => save((s) => ({ ...s, sound }))} />
      <Choice label="Floating petals" options={PETALS} value={petals} onChange={(petals) => save((s) => ({ ...s, petals }))} />
      <View style={styles.list}>
        <T variant="label" dim>
          Your koi
        </T>
        {ROSTER.slice(0, count).map(({ name, kind }, idx) => (
          <KoiRow key={name} base={VARIETIES[kind].base} accent={VARIETIES[kind].a}>
            <View style={styles.name}>
              <T variant="bodyStrong">{name}</T>
              <T variant="caption" dim>
                {VARIETIES[kind].name}
              </T>
            </View>
            <Size bites={eaten[idx] ?? 0} />
          </KoiRow>
        ))}
      </View>
    </View>
  );
}

function Size({ bites }: { bites: number }) {
  return (
    <View style={styles.size}>
      <T variant="mono">{bites}</T>
      <T variant="caption" faint>
        {`${Math.round(100 * growth(bites))}% size`}
      </T>
    </View>
  );
}

function KoiRow({ base, accent, children }: { base: string; accent: string; children: ReactNode }) {
  const theme = useTheme();
  return (
    <View accessible style={[styles.row, { backgroundColor: theme.surface2 }]}>
      <View style={[styles.swatch, { backgroundColor: base, borderColor: theme.lineStrong }]}>
        <View style={[styles.spot, { backgroundColor: accent }]} />
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  settings: { gap: space.xl },
  list: { gap: space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
  },
  swatch: { width: 34, height: 34, borderRadius: 17, borderWidth: 1 },
  spot: { position: 'absolute', top: 5, right: 6, width: 13, height: 13, borderRadius: 7 },
  name: { flex: 1 },
  size: { alignItems: 'flex-end' },
});
