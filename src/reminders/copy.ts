/*
 * Holds the words of the reminders as plain data, with the moments of the day they can hang on.
 * lineFor picks by position: for a daily reminder it puts the cue's lines before the daily ones
 * and steps through the joined list by calendar day, while a welcome line goes by which welcome it
 * is. fill then puts the mini-app's name in for {app}. The position also becomes part of the
 * copyId kept in the log, so moving or inserting a line changes what an older id points at.
 */
import type { ReminderCue } from '@/kit/memory/settings';

/**
 * Each name becomes part of reminder ids, such as ombri.daily.2026-12-18, so renaming one cuts the
 * tie to reminders already scheduled. A new kind also needs a place in TYPE_PRIORITY and lines in
 * REMINDER_COPY, or those records no longer compile.
 */
export type ReminderType = 'daily' | 'puzzle' | 'winddown' | 'weekly' | 'welcome';

/** "{app}" stands for the mini-app that the reminder opens. */
export type CopyLine = { title: string; body: string };

/** A moment of the day to hang a reminder on; `at` in minutes after midnight. */
type Cue = { label: string; when: string; at: number; lines: readonly CopyLine[] };

/**
 * With coffee, three cue lines join the 12 daily ones: index 16 gives 16 % 15 = 1, so coffee-1,
 * and index 14 gives daily-11. custom has no lines, so its reminders use the daily ones alone. The
 * times are 08:30, 12:30, 18:00, 21:30 and 19:00.
 */
export const CUES: Readonly<Record<ReminderCue, Cue>> = {
  coffee: {
    label: 'Morning coffee',
    when: 'After my morning coffee',
    at: 510,
    lines: [
      { title: 'Coffee in hand?', body: '{app} is ready for a slow minute, if you’d like.' },
      { title: 'A soft start', body: 'One quiet minute with your coffee. {app} is waiting.' },
      { title: 'Before the day picks up', body: 'A gentle minute with {app}. Only if it suits you.' },
    ],
  },
  lunch: {
    label: 'Lunch break',
    when: 'On my lunch break',
    at: 750,
    lines: [
      { title: 'Lunch break', body: 'A quiet minute? {app} is ready when you are.' },
      { title: 'Halfway through the day', body: 'Put the morning down for a minute. {app} is here.' },
      { title: 'A small pause with lunch', body: 'Nothing to finish. {app}, if you fancy it.' },
    ],
  },
  home: {
    label: 'Getting home',
    when: 'When I get home',
    at: 1080,
    lines: [
      { title: 'Home now?', body: 'Shoes off, shoulders down. {app} is ready.' },
      { title: 'Leave the day at the door', body: 'A minute with {app}, if you’d like one.' },
      { title: 'Welcome home', body: 'Something small and soft: {app}. No rush.' },
    ],
  },
  bed: {
    label: 'Getting into bed',
    when: 'When I get into bed',
    at: 1290,
    lines: [
      { title: 'Settling in?', body: 'A slow minute before sleep. {app} is ready.' },
      { title: 'Lights low', body: 'Let the day go quiet with {app}. Only if you want to.' },
      { title: 'Nearly tucked in', body: 'One easy breath with {app}, then rest.' },
    ],
  },
  custom: { label: 'Custom time', when: 'At a time I choose', at: 1140, lines: [] },
};

/**
 * Unlike CUES, this list is not checked for completeness by its type: a cue added to ReminderCue
 * but left out here still compiles.
 */
export const CUE_ORDER: readonly ReminderCue[] = ['coffee', 'lunch', 'home', 'bed', 'custom'];

/**
 * The lists may differ in length, since lineFor wraps the index by the length of the list it uses:
 * 25 gives 25 % 12 = 1 for daily without a cue, but 25 % 10 = 5 for puzzle. The winddown and
 * weekly lines have no {app}, as linker returns no name for them. welcome is left out because its
 * lines are not cycled through.
 */
export const REMINDER_COPY: Readonly<Record<Exclude<ReminderType, 'welcome'>, readonly CopyLine[]>> = {
  daily: [
    { title: 'A quiet minute?', body: '{app} is ready, if you’d like a small pause.' },
    { title: 'Here whenever', body: 'A minute with {app}. Nothing to keep up with.' },
    { title: 'Shoulders down', body: 'One slow minute with {app}. Only if it helps.' },
    { title: 'A little breather', body: 'Today’s pick is {app}. Take it at your pace.' },
    { title: 'Nothing to finish', body: '{app} is here for a minute or ten. Your call.' },
    { title: 'Hands need something to do?', body: 'Try {app}. Soft, simple, no score.' },
    { title: 'A gentle nudge', body: 'Your calm plan has {app} ready. Skip it freely.' },
    { title: 'Time for you', body: 'A small, quiet thing: {app}. Whenever suits.' },
    { title: 'Breathe out', body: 'A minute with {app} could feel nice. Or not, that’s fine too.' },
    { title: 'Soft landing', body: '{app} is waiting, no rush at all.' },
    { title: 'Just a minute', body: 'A tiny pause with {app}, if today has room.' },
    { title: 'Still here', body: 'Ombri kept {app} ready for you. Come by if you like.' },
  ],
  puzzle: [
    { title: 'Today’s puzzle is ready', body: 'A fresh {app}. No rush, no timer.' },
    { title: 'A new little puzzle', body: '{app} has today’s board ready, whenever you are.' },
    { title: 'Something for your mind', body: 'Today’s {app} is waiting. Take your time.' },
    { title: 'Fresh puzzle', body: 'One calm {app} for today. Leave it half done if you like.' },
    { title: 'A quiet puzzle', body: 'Today’s {app} is set out. Nothing to beat.' },
    { title: 'New today', body: 'A gentle {app}. Pick it up, put it down.' },
    { title: 'Puzzle time, if you fancy', body: 'Today’s {app} is here. Tea optional.' },
    { title: 'A small daily puzzle', body: '{app}, fresh for today. Go slowly.' },
    { title: 'Today’s tidy is ready', body: 'A fresh {app}. No rush, no timer.' },
    { title: 'Ready when you are', body: 'Today’s {app} is waiting. No hints needed, but they’re there.' },
  ],
  winddown: [
    { title: 'Ready to wind down?', body: 'Your bedtime routine is waiting, if you want it.' },
    { title: 'Lights low?', body: 'Rain, a soft story and a slow breath. Tap to begin.' },
    { title: 'Evening’s here', body: 'Let the day settle. Wind Down is ready.' },
    { title: 'Time to soften', body: 'A few slow minutes before sleep, if you’d like.' },
    { title: 'Put the day down', body: 'Soft sounds and an easy breath are ready.' },
    { title: 'A calm evening', body: 'Your wind-down is here. Go at your own pace.' },
    { title: 'Getting sleepy?', body: 'A gentle routine to help you drift. Only if you want it.' },
    { title: 'Slow it all down', body: 'Rain sounds and a long exhale, whenever you’re ready.' },
    { title: 'Nearly bedtime', body: 'Ombri has a quiet routine ready for you.' },
    { title: 'Let tonight be easy', body: 'A short wind-down is waiting. Skip it freely.' },
  ],
  weekly: [
    { title: 'Your week, gently', body: 'A quiet look back at what helped this week.' },
    { title: 'Sunday pause', body: 'See what felt good this week. No scores, just notes.' },
    { title: 'A soft look back', body: 'Your week in Ombri is ready to glance at.' },
    { title: 'How was your week?', body: 'A small recap of what helped, if you’re curious.' },
    { title: 'Week’s end', body: 'Take a minute to notice what eased things.' },
    { title: 'A gentle recap', body: 'What helped this week? Ombri kept track for you.' },
    { title: 'Sunday evening', body: 'A calm look at your week, and a fresh start tomorrow.' },
    { title: 'Looking back, kindly', body: 'Your week’s small moments are waiting.' },
    { title: 'Your week in calm', body: 'A short, kind recap. Nothing to catch up on.' },
    { title: 'Before the new week', body: 'Notice what helped. Keep what you liked.' },
  ],
};

/**
 * The first goes with the welcome four days after the last visit, the second with the one after
 * ten. lineFor holds the index at 1, so a third entry in WELCOME_DAYS would repeat the farewell
 * under the id welcome-2, and a third line here would not be shown.
 */
export const WELCOME_COPY: readonly CopyLine[] = [
  { title: 'No catching up needed', body: 'Just one easy thing, if you’d like: {app}.' },
  { title: 'Ombri’s still here', body: 'We’ll stop nudging now. Come back any time.' },
];
