/*
 * Lets the user choose the bells, the warm-up and the background sound of a sit. It keeps no state
 * of its own: the rows show fields of `record`, and a choice goes out through `change` as an
 * object with just the altered field. A new choice therefore shows as selected only once the
 * parent passes in an updated record. Picking a bell also plays it.
 */
import { StyleSheet, View } from 'react-native';
import { playSound, Sheet, space } from '@/kit';
import { SettingSwitch } from '@/kit/controls/settings';
import { AmbienceSettings, SelectChip, SettingLabel } from '../guided/controls';
import { BELLS, INTERVALS, WARMUPS } from './data';
import type { ChangeRecord, TimerRecord } from './record';

type OptionRowProps<Id> = { options: readonly { id: Id; label: string }[]; value: Id; onChange: (id: Id) => void };

const OptionRow = <Id extends string | number | null>({ options, value, onChange }: OptionRowProps<Id>) => (
  <View style={styles.row}>
    {options.map(({ id, label }) => (
      <SelectChip key={String(id)} label={label} selected={id === value} onPress={() => onChange(id)} />
    ))}
  </View>
);

/**
 * Takes the unit first, so that the result can be handed to `map`: with 'min', 5 becomes `{ id: 5,
 * label: '5 min' }`, while 0 reads 'Off'.
 */
const orOff = (unit: string) => (id: number) => ({ id, label: id === 0 ? 'Off' : `${id} ${unit}` });
const INTERVAL_OPTIONS = INTERVALS.map(orOff('min'));
const WARMUP_OPTIONS = WARMUPS.map(orOff('s'));
/**
 * Leaves out 'None', since interval bells are turned off by an interval of 0, which also hides
 * this row. A `mid` of null would show no chip as selected.
 */
const SOUNDING_BELLS = BELLS.filter(({ id }) => id !== null);

type BellsSheetProps = { visible: boolean; onClose: () => void; record: TimerRecord; change: ChangeRecord };

/** What a sit sounds like. */
export function BellsSheet({ visible, onClose, record, change }: BellsSheetProps) {
  // Naming the field first gives each bell row its own handler, and the computed key below makes a
  // change to that field alone.
  const choose = (field: 'start' | 'mid' | 'end') => (bell: string | null) => {
    // 'None' has the id null: there is nothing to play, but the choice must still be stored.
    if (bell) playSound(bell, { volume: 0.7 });
    change({ [field]: bell });
  };
  return (
    <Sheet visible={visible} onClose={onClose} title="Bells & sound">
      <View style={styles.list}>
        <SettingLabel label="Opening bell" />
        <OptionRow options={BELLS} value={record.start} onChange={choose('start')} />
        <SettingLabel label="Interval bells" />
        <OptionRow options={INTERVAL_OPTIONS} value={record.interval} onChange={(interval) => change({ interval })} />
        {record.interval !== 0 && (
          <>
            <SettingLabel label="Interval sound" />
            <OptionRow options={SOUNDING_BELLS} value={record.mid} onChange={choose('mid')} />
          </>
        )}
        <SettingLabel label="Closing bell" />
        <OptionRow options={BELLS} value={record.end} onChange={choose('end')} />
        <SettingSwitch
          label="Three strikes"
          hint="Ring the closing bell three times, slowly"
          value={record.triple}
          onChange={(triple) => change({ triple })}
        />
        <SettingLabel label="Warm-up" />
        <OptionRow options={WARMUP_OPTIONS} value={record.warm} onChange={(warm) => change({ warm })} />
        <AmbienceSettings bed={record.bed} volume={record.volume} onChange={change} />
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
