import { StyleSheet, View } from 'react-native';
import { space } from '@/kit';
import { useOwnWords } from '@/kit/memory/ownWords';
import { Field, SelectChip } from '../guided/controls';
import { asName, LONGEST_NAME, NAME_SUGGESTIONS } from './names';
import type { Person } from './script';

type WhoIsItProps = { person: Person; name: string; onChange: (name: string) => void };

/** Asks for the name of the person whom the next circle is for. */
export function WhoIsIt({ person, name, onChange }: WhoIsItProps) {
  const suggestions = NAME_SUGGESTIONS[person];
  const own = useOwnWords(name, suggestions.map(asName));
  return (
    <View style={styles.block}>
      <Field
        label="Name of the person"
        placeholder="A name or a word (optional)"
        value={name}
        onChangeText={onChange}
        maxLength={LONGEST_NAME}
        returnKeyType="done"
      />
      <View style={styles.chips}>
        {[...own, ...suggestions].map((suggestion) => {
          const value = own.includes(suggestion) ? suggestion : asName(suggestion);
          const selected = name === value;
          return <SelectChip key={suggestion} label={suggestion} selected={selected} onPress={() => onChange(selected ? '' : value)} />;
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { marginTop: space.sm, gap: space.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
});
