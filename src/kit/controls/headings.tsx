/*
 * Draws the title of a screen, the heading of a section and the notice of an empty list. Both
 * headings share one plan: the title grows to fill its line, one thing stands at the end of it,
 * and a subtitle follows below if there is text for it. The thing at the end is the caller's own
 * `trailing` or a control built from `action`. The pieces keep no state: apart from the theme and
 * the layout constants, what they show comes in as props.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { HeaderAction } from '../frame/Shell';
import { fonts, layout, useTheme } from '../look/theme';
import { Button, IconButton } from './Button';
import { Icon } from './Icon';
import { T } from './T';
import { Tap } from './Tap';

export type ScreenTitleProps = {
  title: string;
  subtitle?: string;
  action?: HeaderAction;
  /** Stands in the action's place. */
  trailing?: ReactNode;
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The large title of a tab screen. */
export function ScreenTitle({ title, subtitle, action, trailing, inset = true, style }: ScreenTitleProps) {
  // `??` below passes over null and undefined only, so a `trailing` of false leaves the place
  // empty even if there is an action. The caller's style comes last and can override the side
  // padding.
  return (
    <View style={[inset && styles.inset, style]}>
      <View style={styles.screenTitle}>
        <T variant="hero" accessibilityRole="header" numberOfLines={1} adjustsFontSizeToFit style={styles.grow}>
          {title}
        </T>
        {trailing ??
          (action && <IconButton icon={action.icon} label={action.label} onPress={action.onPress} style={styles.screenAction} />)}
      </View>
      <Subtitle text={subtitle} />
    </View>
  );
}

export type SectionAction = { label: string; onPress: () => void; accessibilityLabel?: string; chevron?: boolean };

export type SectionHeadProps = {
  title: string;
  subtitle?: string;
  action?: SectionAction;
  /** Stands in the action's place. */
  trailing?: ReactNode;
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The heading of a section of a screen. */
export function SectionHead({ title, subtitle, action, trailing, inset = true, style }: SectionHeadProps) {
  return (
    <View style={[styles.sectionHead, inset && styles.inset, style]}>
      <View style={styles.sectionTitle}>
        <T variant="title" accessibilityRole="header" style={styles.grow}>
          {title}
        </T>
        {trailing ?? (action && <TextAction {...action} about={title} />)}
      </View>
      <Subtitle text={subtitle} />
    </View>
  );
}

/**
 * The title comes in as `about`, so that a screen reader tells which section is meant: the label
 * "See all" under the title "Games" is read as "See all: Games", unless the action has its own
 * accessibility label.
 */
function TextAction({ label, onPress, accessibilityLabel, chevron, about }: SectionAction & { about: string }) {
  const theme = useTheme();
  // The arrow function drops the press event, so a handler with optional parameters does not get
  // it as an argument.
  return (
    <Tap
      onPress={() => onPress()}
      hitSlop={{ top: 10, bottom: 10, left: 8, right: 8 }}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel ?? `${label}: ${about}`}
    >
      <View style={styles.textAction}>
        <T color={theme.accent} numberOfLines={1} style={styles.actionLabel}>
          {label}
        </T>
        {chevron ? <Icon name="chevron-right" size={16} color={theme.textFaint} style={styles.actionChevron} /> : null}
      </View>
    </Tap>
  );
}

/**
 * Undefined or empty text draws nothing, so it leaves no margin under the title either.
 */
const Subtitle = ({ text }: { text?: string }) =>
  text ? (
    <T variant="caption" dim style={styles.subtitle}>
      {text}
    </T>
  ) : null;

export type EmptyStateProps = {
  title: string;
  body?: string;
  action?: ReactNode | { label: string; onPress?: () => void };
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Stands where a list has nothing yet. */
export function EmptyState({ title, body, action, inset = true, style }: EmptyStateProps) {
  return (
    <View style={[styles.empty, inset && styles.inset, style]}>
      <T variant="heading">{title}</T>
      {body ? (
        <T variant="caption" dim>
          {body}
        </T>
      ) : null}
      <EmptyAction action={action} />
    </View>
  );
}

/**
 * Tells content from a description by the key `label`, which React elements and arrays do not
 * have. Text, numbers and true are not objects and draw nothing; a description without words or
 * without a handler draws no button.
 */
function EmptyAction({ action }: Pick<EmptyStateProps, 'action'>) {
  if (!action || typeof action !== 'object') return null;
  if (!('label' in action)) return <View style={styles.emptyContent}>{action}</View>;
  if (!action.label || !action.onPress) return null;
  return <Button variant="tertiary" label={action.label} onPress={action.onPress} style={styles.emptyButton} />;
}

/**
 * The negative right margins move a control past the end of its line, so that less empty room
 * shows beside its sign.
 */
const styles = StyleSheet.create({
  inset: { paddingHorizontal: layout.gutter },
  grow: { flex: 1 },
  screenTitle: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  screenAction: { marginRight: -11 },
  subtitle: { marginTop: 2 },
  sectionHead: { marginBottom: layout.headerGap },
  sectionTitle: { flexDirection: 'row', alignItems: 'flex-end', gap: 12 },
  textAction: { flexDirection: 'row', alignItems: 'center', gap: 2, marginBottom: -2 },
  actionLabel: { fontFamily: fonts.semibold, fontSize: 15, lineHeight: 25 },
  actionChevron: { marginRight: -4 },
  empty: { alignItems: 'flex-start', gap: 2 },
  emptyContent: { marginTop: 8 },
  emptyButton: { marginTop: 2, marginLeft: -4 },
});
