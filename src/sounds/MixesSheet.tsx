/*
 * Lets the user name and save the mix that is on, and play or delete the saved ones. The layers
 * and the saved list are read from the mixer store at the top and passed down, and changes go back
 * to the store and not into local copies. The half-typed name is kept by the sheet and not by the
 * form, because the form is unmounted as soon as no sound is on. Playing a mix closes the sheet;
 * deleting one leaves it open.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, TextInput, View } from 'react-native';
import {
  Button,
  fonts,
  Group,
  haptics,
  IconButton,
  layout,
  playSound,
  radius,
  Sheet,
  T,
  Tap,
  TapHighlight,
  useGroupItem,
  useMixer,
  useTheme,
} from '@/kit';
import { useOwnWords } from '@/kit/memory/ownWords';
import { describeMix, layerIds, sameMix } from '@/kit/sound/mix';
import type { Mix, SavedMix } from '@/kit/sound/mixer';
import { scaleText } from '@/platform/fontScale';
import { askToDelete, playMix } from './mixing';

const NAME_LENGTH = 32;
const SUGGESTIONS = ['Evening wind-down', 'Deep focus', 'Rainy reading', 'Sleepy time', 'Morning calm'];

/**
 * Case does not tell names apart: "Deep Focus" and "deep focus" mean the same mix.
 */
const sameName = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();

/** Names and saves the mix, and lists the saved ones. */
export function MixesSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const [name, setName] = useState(''); // half a name survives a closed sheet
  const layers = useMixer((s) => s.layers);
  const saved = useMixer((s) => s.savedMixes);
  return (
    <Sheet visible={visible} onClose={onClose} title="Your mixes">
      {layerIds(layers).length > 0 ? (
        <SaveMix layers={layers} saved={saved} name={name} onName={setName} />
      ) : (
        <T variant="caption" dim>
          Turn on a few sounds and you can save the blend here.
        </T>
      )}
      <SavedMixes layers={layers} saved={saved} onPlayed={onClose} />
    </Sheet>
  );
}

type SaveMixProps = { layers: Mix; saved: SavedMix[]; name: string; onName: (name: string) => void };

function SaveMix({ layers, saved, name, onName }: SaveMixProps) {
  const theme = useTheme();
  // The chips are keyed by their text, so a word here that is also among the suggestions would
  // give two chips the same key.
  const own = useOwnWords(name, SUGGESTIONS);
  const trimmed = name.trim();
  // The mix that saving would update. It is looked up by the trimmed name, so "deep focus " with a
  // space at the end already finds "Deep focus" and changes the button and the notice.
  const namesake = saved.find((mix) => sameName(mix.name, trimmed));
  // Changes only the placeholder: this form still lets the same layers be saved under another
  // name.
  const savedAs = saved.find((mix) => sameMix(mix.layers, layers));

  const save = () => {
    // The button waits while the name is empty, but the keyboard's done key calls `save` as well,
    // so the check has to be here.
    if (!trimmed) return;
    // An existing name keeps its spelling: with "Deep Focus" saved, typing "deep focus" passes
    // "Deep Focus" on. The cut is needed although the field has a limit, because a tapped chip
    // sets the name without any typing.
    useMixer.getState().saveMix((namesake?.name ?? trimmed).slice(0, NAME_LENGTH));
    haptics.success();
    playSound('chime-high', { volume: 0.35 });
    onName('');
    Keyboard.dismiss();
  };

  return (
    <View style={styles.save}>
      <View>
        <T variant="label" dim>
          Save current mix
        </T>
        <T variant="caption" dim numberOfLines={2}>
          {describeMix(layers)}
        </T>
      </View>
      <TextInput
        value={name}
        onChangeText={onName}
        onSubmitEditing={save}
        maxLength={NAME_LENGTH}
        returnKeyType="done"
        placeholder={savedAs ? `Already saved as “${savedAs.name}”` : 'Name this mix'}
        placeholderTextColor={theme.textFaint}
        selectionColor={theme.accent}
        accessibilityLabel="Mix name"
        style={scaleText([styles.field, { backgroundColor: theme.surface2, color: theme.text }])}
      />
      <View style={styles.suggestions}>
        {[...own, ...SUGGESTIONS].map((suggestion) => (
          <Tap
            key={suggestion}
            onPress={() => onName(suggestion)}
            hitSlop={6}
            accessibilityRole="button"
            accessibilityLabel={`Use name ${suggestion}`}
            style={[styles.suggestion, { backgroundColor: theme.surface2 }]}
          >
            <T variant="label" dim>
              {suggestion}
            </T>
          </Tap>
        ))}
      </View>
      {namesake ? (
        <T variant="caption" color={theme.warning}>
          A mix with this name exists — saving will update it.
        </T>
      ) : null}
      <Button full haptic={false} label={namesake ? 'Update mix' : 'Save mix'} waits={!trimmed} onPress={save} />
    </View>
  );
}

function SavedMixes({ layers, saved, onPlayed }: { layers: Mix; saved: SavedMix[]; onPlayed: () => void }) {
  if (saved.length === 0) {
    return (
      <View style={styles.saved}>
        <T variant="heading">Nothing saved yet</T>
        <T variant="caption" dim>
          Your favourite blends will live here.
        </T>
      </View>
    );
  }
  const play = (mix: Mix) => {
    playMix(mix);
    haptics.light();
    onPlayed();
  };
  // Nothing here takes the row out: the list is drawn from `saved` and shrinks when the store
  // does. The haptic waits for the answer, and a refusal gives none.
  const remove = async (name: string) => {
    if (await askToDelete(name)) haptics.light();
  };
  // Rows are keyed by name, so two saved mixes must not share one. `current` goes by the layers
  // instead, so the same blend saved under two names is marked in both rows.
  return (
    <Group header="Saved" inset={false} style={styles.saved}>
      {saved.map((mix) => (
        <SavedRow
          key={mix.name}
          {...mix}
          current={sameMix(mix.layers, layers)}
          onPlay={() => play(mix.layers)}
          onDelete={() => remove(mix.name)}
        />
      ))}
    </Group>
  );
}

type SavedRowProps = SavedMix & { current: boolean; onPlay: () => void; onDelete: () => void };

function SavedRow({ name, layers, current, onPlay, onDelete }: SavedRowProps) {
  const theme = useTheme();
  // The surrounding group tells the row its place, so that the first one draws no line above
  // itself. Outside a group this is undefined, and the line is drawn.
  const first = useGroupItem()?.first;
  return (
    <View style={styles.row}>
      <TapHighlight
        onPress={onPlay}
        accessibilityRole="button"
        accessibilityLabel={`Play ${name}${current ? ', playing now' : ''}`}
        style={styles.rowMain}
      >
        <View style={styles.rowWords}>
          <T variant="bodyStrong" numberOfLines={1}>
            {name}
          </T>
          <T variant="caption" dim numberOfLines={1}>
            {describeMix(layers)}
          </T>
        </View>
        {current ? (
          <T variant="caption" dim>
            Playing
          </T>
        ) : null}
      </TapHighlight>
      <IconButton icon="trash-can-outline" glyph={20} color={theme.textDim} label={`Delete ${name}`} onPress={onDelete} />
      {first ? null : <View style={[styles.separator, { backgroundColor: theme.line }]} />}
    </View>
  );
}

/**
 * `separator` is laid over the top edge of its row, so it adds no height and lets touches through.
 * It starts at `layout.rowPadX`, the same inset as the words, and the two have to stay equal to
 * line up.
 */
const styles = StyleSheet.create({
  save: { gap: 12 },
  field: { height: 46, borderRadius: radius.sm, paddingHorizontal: 14, fontFamily: fonts.medium, fontSize: 16 },
  suggestions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  suggestion: { minHeight: 34, borderRadius: radius.pill, paddingHorizontal: 14, justifyContent: 'center' },
  saved: { marginTop: 32 },
  row: { flexDirection: 'row', alignItems: 'center' },
  rowMain: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingLeft: layout.rowPadX,
    paddingRight: 4,
    paddingVertical: layout.rowPadY,
  },
  rowWords: { flex: 1, gap: 2 },
  separator: { position: 'absolute', top: 0, left: layout.rowPadX, right: 0, height: StyleSheet.hairlineWidth, pointerEvents: 'none' },
});
