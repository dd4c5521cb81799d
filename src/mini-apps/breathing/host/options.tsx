import { StyleSheet, View } from 'react-native';
import { Segmented, space, T } from '@/kit';
import type { SegmentedProps } from '@/kit/choices';
import { secsLabel } from './plan';

type ChoiceProps<Value> = Pick<SegmentedProps<Value>, 'options' | 'value' | 'onChange'> & { label: string };

/** One choice of the intro panel, under its name. */
export function Choice<Value extends string | number>({ label, ...choice }: ChoiceProps<Value>) {
  return (
    <View style={styles.choice}>
      <T variant="label" dim>
        {label}
      </T>
      <Segmented {...choice} />
    </View>
  );
}

const SIDES = [3, 4, 5, 6].map((value) => ({ value, label: secsLabel(value) }));

export function SecondsPerSide(side: { value: number; onChange: (secs: number) => void }) {
  return <Choice label="Seconds per side" options={SIDES} {...side} />;
}

const styles = StyleSheet.create({ choice: { gap: space.sm } });
