import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Row, useSettings } from '@/kit';
import { asName, NameInput } from './name';

export function NameRow() {
  const name = useSettings((s) => s.name.trim());
  const [editing, setEditing] = useState(false);
  if (editing) return <NameEditor onDone={() => setEditing(false)} />;
  return (
    <Row
      title="Name"
      value={name || 'Add'}
      trailing="chevron"
      onPress={() => setEditing(true)}
      accessibilityLabel={`Name: ${name || 'not set'}. Tap to edit`}
    />
  );
}

/** Keeps the name when it goes away, for whatever reason: no word is lost to a back button. */
function NameEditor({ onDone }: { onDone: () => void }) {
  const [name, setName] = useState(() => useSettings.getState().name);
  const typed = useRef<string>(undefined);
  useEffect(
    () => () => {
      if (typed.current !== undefined) useSettings.getState().set({ name: asName(typed.current) });
    },
    [],
  );
  return (
    <Row
      title="Name"
      trailing={
        <NameInput
          autoFocus
          value={name}
          onChangeText={(text) => {
            typed.current = text;
            setName(text);
          }}
          onSubmitEditing={onDone}
          onBlur={onDone}
          placeholder="Your name"
          style={styles.field}
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  field: { minWidth: 160, marginLeft: -8, height: 28, textAlign: 'right' }, // on a narrow phone it reaches into the gap before it
});
