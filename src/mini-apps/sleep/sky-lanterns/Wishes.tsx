import { StyleSheet, View } from 'react-native';
import { Button, Sheet, space, T } from '@/kit';
import { counted } from '@/kit/numbers/counted';
import { ageOf, titleOf, useSaved } from './wishes';

const SHOWN = 60;

type WishesProps = {
  visible: boolean;
  /** The moment from which their ages count. */
  now: number;
  onSend: (text: string) => void;
  onClose: () => void;
};

/** What somebody has wished, to be sent up again. */
export function Wishes({ visible, now, onSend, onClose }: WishesProps) {
  const [{ wishes, total }] = useSaved();
  return (
    <Sheet visible={visible} onClose={onClose} title="Your wishes">
      {wishes.length === 0 ? (
        <T dim>No lanterns yet. Write your first wish and let it go.</T>
      ) : (
        <View style={styles.list}>
          <T variant="caption" faint>
            Tap a wish to send it up again.
          </T>
          {wishes.slice(0, SHOWN).map(({ id, text, at }) => (
            <View key={id}>
              <Button variant="secondary" icon="weather-night" label={titleOf(text)} onPress={() => onSend(text)} style={styles.wish} />
              <T variant="caption" faint style={styles.age}>
                {ageOf(at, now)}
              </T>
            </View>
          ))}
          <T variant="caption" faint center style={styles.total}>
            {`${counted(total, 'lantern')} released in all`}
          </T>
        </View>
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  wish: { alignItems: 'flex-start' },
  age: { marginLeft: space.lg, marginTop: space.xxs },
  total: { marginTop: space.md },
});
