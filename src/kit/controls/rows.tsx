/*
 * Draws cards of list rows. A group tells each of its items, through a context, where it stands,
 * and a row reads that to decide whether it needs a line above it. The row settles what leads it
 * and how far its text is inset, then hands its props on to the main line, which is one control if
 * it has a handler and a plain view otherwise. The on or off state is the caller's: a row only
 * shows it and reports the press.
 */
import { Children, createContext, isValidElement, type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { layout, radius, useTheme } from '../look/theme';
import { Icon } from './Icon';
import { T, type TextVariant, useLargeText } from './T';
import { TapHighlight } from './Tap';
import { ShownToggle } from './Toggle';

/**
 * `index` counts from 0. A single item is both first and last.
 */
export type GroupPosition = { index: number; first: boolean; last: boolean };

/**
 * Undefined outside a group; there a row draws no separator unless it is told to.
 */
const GroupItemContext = createContext<GroupPosition | undefined>(undefined);

/** Where the caller stands in the group around it, if there is one. */
export const useGroupItem = () => useContext(GroupItemContext);

export type GroupProps = {
  header?: string;
  footer?: ReactNode;
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
  cardStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A rounded card of rows. */
export function Group({ header, footer, inset = true, style, cardStyle, children }: GroupProps) {
  const theme = useTheme();
  // `toArray` drops null, undefined and booleans and gives each item a key; the filter then
  // removes bare text and numbers. So a hidden row, as in `shown && <Row />`, does not count, and
  // the next one can be first. A fragment counts as one item: rows inside it share one position.
  const items = Children.toArray(children).filter((child) => isValidElement(child));
  return (
    <View style={[inset && styles.groupInset, style]}>
      {header ? (
        <T variant="label" dim accessibilityRole="header" style={styles.groupHeader}>
          {header}
        </T>
      ) : null}
      <View style={[styles.card, { borderColor: theme.line, backgroundColor: theme.surface }, cardStyle]}>
        {items.map((item, index) => (
          <GroupItemContext key={item.key} value={{ index, first: index === 0, last: index === items.length - 1 }}>
            {item}
          </GroupItemContext>
        ))}
      </View>
      {typeof footer === 'string' && footer ? (
        <T variant="caption" faint style={styles.groupFooter}>
          {footer}
        </T>
      ) : footer ? (
        <View style={styles.groupFooter}>{footer}</View>
      ) : null}
    </View>
  );
}

export type RowProps = {
  title: string;
  subtitle?: string;
  subtitleLines?: number;
  titleVariant?: TextVariant;
  /** An icon's name, or a picture. */
  leading?: ReactNode;
  /**
   * Matters only if `leading` is not a string: a string is taken for an icon's name and makes the
   * row a glyph row.
   */
  leadingKind?: 'glyph' | 'art';
  value?: string | number;
  valueVariant?: 'body' | 'mono' | 'caption';
  trailing?: 'chevron' | 'external' | 'check' | ReactNode;
  /** Makes the whole row a switch, which is on or off. */
  on?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  destructive?: boolean;
  below?: ReactNode;
  separator?: boolean;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

const GLYPH_WIDTH = 28;
const ART_SIZE = 40;
const GAP = 12;

/** The one list row of the app. */
export function Row(props: RowProps) {
  const { leading, leadingKind = 'art', below, separator, style } = props;
  const theme = useTheme();
  const position = useGroupItem();
  const kind = isMissing(leading) ? 'none' : typeof leading === 'string' ? 'glyph' : leadingKind;
  // Must match what the main line lays out: the side padding, then the width of the leading column
  // and one gap. That adds 28 + 12 = 40 for a glyph, 40 + 12 = 52 for art, and 0 without either.
  const textInset = layout.rowPadX + { none: 0, glyph: GLYPH_WIDTH + GAP, art: ART_SIZE + GAP }[kind];
  return (
    <View style={style}>
      <MainLine {...props} kind={kind} />
      {below ? <View style={[styles.below, { paddingLeft: textInset }]}>{below}</View> : null}
      {(separator ?? (position && !position.first)) ? (
        <View style={[styles.separator, { left: textInset, backgroundColor: theme.line }]} />
      ) : null}
    </View>
  );
}

type LeadingKind = 'none' | 'glyph' | 'art';

/**
 * `on` decides by being undefined or not: false still makes a switch, one that is off. A switch
 * shows its toggle in place of `trailing`.
 */
function MainLine({ kind, on, onPress, onLongPress, disabled, accessibilityLabel, ...props }: RowProps & { kind: LeadingKind }) {
  const { title, subtitle, value, trailing } = props;
  // A button is read with all its words, such as "Sound, Low" for a title and a value. A switch is
  // read by its title alone, since its subtitle goes into the hint and would otherwise be heard
  // twice.
  const label = accessibilityLabel ?? (on === undefined ? [title, subtitle, value].filter(Boolean).join(', ') : title);
  const line = [styles.line, { minHeight: subtitle ? 60 : 52 }];
  const content = (
    <>
      <Leading kind={kind} leading={props.leading} destructive={props.destructive} />
      <Words {...props} />
      <Trailing {...props} trailing={on === undefined ? trailing : <ShownToggle value={on} />} />
    </>
  );
  // One handler is enough to make the row a control. With only a long press, a short tap does
  // nothing; without a long press, that prop stays undefined, not an empty function.
  if (onPress || onLongPress) {
    return (
      <TapHighlight
        onPress={() => onPress?.()}
        onLongPress={onLongPress && (() => onLongPress())}
        disabled={disabled}
        accessibilityRole={on === undefined ? 'button' : 'switch'}
        accessibilityLabel={label}
        accessibilityHint={on === undefined ? undefined : subtitle}
        accessibilityState={{ disabled, checked: on, selected: trailing === 'check' || undefined }}
        style={line}
      >
        {content}
      </TapHighlight>
    );
  }
  // A switch or a button at the end has to be reached by itself, so such a row is not read as one.
  const whole = isMissing(trailing) || typeof trailing === 'string' || typeof trailing === 'number';
  return (
    <View accessible={whole} accessibilityLabel={whole ? label : accessibilityLabel} style={[line, disabled && styles.disabled]}>
      {content}
    </View>
  );
}

function Leading({ kind, leading, destructive }: Pick<RowProps, 'leading' | 'destructive'> & { kind: LeadingKind }) {
  // `kind` was settled by the row from the same `leading`, so the column drawn here is as wide as
  // the inset assumes. Only an icon given by name takes the danger colour; an element keeps its
  // own.
  const theme = useTheme();
  if (kind === 'none') return null;
  if (kind === 'art') return <View style={[styles.art, { backgroundColor: theme.surface2 }]}>{leading}</View>;
  return (
    <View style={styles.glyph}>
      {typeof leading === 'string' ? <Icon name={leading} size={22} color={destructive ? theme.danger : theme.textDim} /> : leading}
    </View>
  );
}

function Words({ title, titleVariant = 'bodyStrong', subtitle, subtitleLines = 1, destructive }: RowProps) {
  const theme = useTheme();
  const large = useLargeText(); // enlarged words get all the lines they need
  // The words take the width that the leading and trailing parts leave over. At normal text size
  // the title has two lines at most and the subtitle one, unless `subtitleLines` says more.
  return (
    <View style={styles.words}>
      <T variant={titleVariant} color={destructive ? theme.danger : theme.text} numberOfLines={large ? undefined : 2}>
        {title}
      </T>
      {subtitle ? (
        <T variant="caption" dim numberOfLines={large ? undefined : subtitleLines}>
          {subtitle}
        </T>
      ) : null}
    </View>
  );
}

function Trailing({ value, valueVariant = 'body', trailing }: RowProps) {
  // Without this, an empty view would still cost the row a gap. The value is compared with null,
  // so a 0 is shown.
  if (value == null && isMissing(trailing)) return null;
  return (
    <View style={styles.trailing}>
      {value == null ? null : (
        <T variant={valueVariant} dim={valueVariant === 'body'} faint={valueVariant === 'caption'} numberOfLines={1} style={styles.value}>
          {value}
        </T>
      )}
      <Accessory trailing={trailing} />
    </View>
  );
}

function Accessory({ trailing }: Pick<RowProps, 'trailing'>) {
  const theme = useTheme();
  if (trailing === 'chevron') return <Icon name="chevron-right" size={16} color={theme.textFaint} />;
  if (trailing === 'external') return <Icon name="open-in-new" size={16} color={theme.textFaint} />;
  if (trailing === 'check') return <Icon name="check" size={20} color={theme.text} />;
  // React Native allows bare text only inside a text element, so other strings and numbers are
  // wrapped. The three names above are reserved and cannot be shown as words.
  if (typeof trailing === 'string' || typeof trailing === 'number') return <T dim>{trailing}</T>;
  return trailing;
}

/**
 * True and false count as missing because React draws nothing for them, which lets callers write
 * `condition && <Icon />`. The number 0 counts as content.
 */
const isMissing = (content: ReactNode) => content == null || typeof content === 'boolean' || content === '';

const styles = StyleSheet.create({
  groupInset: { marginHorizontal: layout.gutter },
  groupHeader: { paddingHorizontal: 16, marginBottom: 8 },
  card: { borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden' },
  groupFooter: { paddingHorizontal: 16, marginTop: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: GAP, paddingHorizontal: layout.rowPadX, paddingVertical: layout.rowPadY },
  disabled: { opacity: 0.45 },
  glyph: { width: GLYPH_WIDTH, alignItems: 'center' },
  art: { width: ART_SIZE, height: ART_SIZE, borderRadius: radius.sm, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, gap: 2 },
  trailing: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, flexShrink: 0, maxWidth: '55%' },
  value: { flexShrink: 1 },
  below: { paddingRight: 16, paddingBottom: 12, marginTop: -4 },
  separator: { position: 'absolute', top: 0, right: 0, height: StyleSheet.hairlineWidth, pointerEvents: 'none' },
});
