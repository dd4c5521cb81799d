import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Segmented, space, T } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { counted } from '@/kit/numbers/counted';
import { CRACKLES, FLAME_CHOICES, LOUDNESS, TENDING } from './data';
import { useSaved } from './useSaved';

export function Settings({ sleep }: { sleep: ReactNode }) {
  const [{ flame, tend, crackle, vol, minutes, pokes }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <Choice label="Flame" options={FLAME_CHOICES} value={flame} onChange={(flame) => save((s) => ({ ...s, flame }))} />
      <Choice label="Keep it going" options={TENDING} value={tend} onChange={(tend) => save((s) => ({ ...s, tend }))} />
      <View style={styles.pair}>
        <Choice label="Crackle" options={CRACKLES} value={crackle} onChange={(crackle) => save((s) => ({ ...s, crackle }))} />
        {crackle && <Segmented options={LOUDNESS} value={vol} onChange={(vol) => save((s) => ({ ...s, vol }))} />}
      </View>
      {sleep}
      <T variant="caption" faint>
        {`${counted(Math.round(minutes), 'minute')} by the fire · ${counted(pokes, 'poke')}`}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({ settings: { gap: space.xl }, pair: { gap: space.sm } });
