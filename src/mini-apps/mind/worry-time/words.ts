export const HELP = [
  'Worries like to come all day long. This is a way to give them a time of their own, borrowed from cognitive behavioural therapy, where it is called worry postponement: you write a worry down, and save it for one short window a day.',
  [
    'Whenever a worry comes, park it in the box. Then go back to what you were doing.',
    'At worry time, look at each one. Is there something you can do? Plan one small step. Is it out of your hands? Let it go. Does it still matter? Keep it for tomorrow. You choose the time with the settings button.',
    'When the window ends, stop. Whatever is left can wait.',
  ],
  'Many worries feel smaller by the time worry time comes. That is the point of the box, and it is fine if some of them don’t.',
] as const;

export const RESULT = {
  title: 'Worry time done',
  kept: 'Nice work. The ones that still matter are back in the box for tomorrow. Now let your mind rest.',
  none: 'Nice work. Now close the window and let your mind rest.',
};

export const NO_STEPS = 'When you choose “Solve it” during worry time, the small step you plan lands here so you can tick it off.';
