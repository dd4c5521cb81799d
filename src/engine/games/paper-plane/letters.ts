/** An answer: what somebody wrote, who it was, and the drawing below it, as one line in a field of 100 by 64. */
export type Letter = { text: string; from: string; drawing: string };

/** One from behind each window, in their order. */
export const LETTERS: readonly Letter[] = [
  {
    text: 'Your plane landed in the dough. I baked a roll around the dent. It came out best of all.',
    from: 'The baker',
    drawing: 'M18 46C10 46 10 30 20 27C24 18 40 16 50 16C66 16 80 20 82 29C91 32 90 46 82 46ZM34 22L40 34M48 19L53 33M62 20L66 33',
  },
  {
    text: 'I was practising the slow part. You came in exactly on the last note. Let us say it was planned.',
    from: 'Somebody with a cello',
    drawing: 'M50 6V30M44 30C36 32 38 40 43 42C34 45 36 60 50 60C64 60 66 45 57 42C62 40 64 32 56 30ZM50 30V54M45 8H55M72 22L28 56',
  },
  {
    text: 'So there is somebody else who cannot sleep. I counted roofs. Yours is number eleven. Good night, eleven.',
    from: 'The man with the blue lamp',
    drawing: 'M58 10C38 12 32 40 54 54C34 58 18 40 24 24C29 12 44 6 58 10ZM70 18H80L70 30H80M62 38H69L62 46H69',
  },
  {
    text: 'My frog sat on it for an hour. I think he wants to be a pilot. Do you have a smaller one?',
    from: 'Emil, seven and a half',
    drawing:
      'M26 44C20 30 34 24 50 24C66 24 80 30 74 44C70 56 30 56 26 44ZM34 25C30 14 44 12 44 23M56 23C56 12 70 14 66 25M38 42C46 48 54 48 62 42M39 19V20M61 19V20',
  },
  {
    text: 'I am sewing on the last of forty buttons. Your visit was the nicest pause between two of them.',
    from: 'The seamstress',
    drawing: 'M36 32A16 16 0 1 0 68 32A16 16 0 1 0 36 32M47 27V28M57 27V28M47 37V38M57 37V38M20 58L84 8M22 56C10 48 30 40 18 28',
  },
  {
    text: 'Just home from the night shift. Everybody slept well. I had tea with your plane, and put my feet up.',
    from: 'A nurse',
    drawing: 'M28 24H66V40C66 54 28 54 28 40ZM66 28C80 26 80 44 65 42M22 56H72M40 18C36 12 44 10 40 4M54 18C50 12 58 10 54 4',
  },
  {
    text: 'For a moment I thought I had found a comet. I have entered it in my book all the same.',
    from: 'The one with the telescope',
    drawing: 'M20 40L66 14L72 24L28 50ZM66 14L74 10L81 22L72 24M44 42L34 62M44 42L56 62M88 40V48M84 44H92M14 14V20M11 17H17',
  },
  {
    text: 'The scarf is two metres long by now, because I cannot stop. Is your neck cold?',
    from: 'Grandmother Ida',
    drawing:
      'M30 36A20 20 0 1 0 70 36A20 20 0 1 0 30 36M34 26C46 30 58 44 60 53M42 18C56 24 66 34 69 44M31 42C40 42 48 48 50 55M70 40C84 44 70 58 88 56',
  },
  {
    text: 'Thirty years I have carried letters up these stairs. This is the first that came by itself.',
    from: 'The postman',
    drawing: 'M20 16H80V52H20ZM20 16L50 38L80 16M38 52V60H32M62 52V60H68',
  },
  {
    text: 'I was looking for the right white for a cloud. Then yours flew in. It is a little warmer than I thought.',
    from: 'A painter',
    drawing:
      'M10 54C30 34 40 48 54 44C70 38 80 48 92 44M40 24A10 10 0 1 0 60 24A10 10 0 1 0 40 24M50 10V6M34 24H29M71 24H66M39 13L36 10M61 13L64 10',
  },
  {
    text: 'Both of them are asleep. Both! Your plane made no sound at all. Thank you for that.',
    from: 'Father of two',
    drawing:
      'M20 34A13 13 0 1 0 46 34A13 13 0 1 0 20 34M54 34A13 13 0 1 0 80 34A13 13 0 1 0 54 34M26 33C28 35 30 35 31 33M36 33C38 35 40 35 41 33M60 33C62 35 64 35 65 33M70 33C72 35 74 35 75 33M31 41H36M65 41H70M10 52C30 46 70 46 90 52',
  },
  {
    text: 'Page 212, and I had not understood a word since page 40. I closed the book and went to bed. It helped.',
    from: 'A student',
    drawing:
      'M50 18C40 10 24 10 14 14V50C24 46 40 46 50 54C60 46 76 46 86 50V14C76 10 60 10 50 18ZM50 18V54M22 24C30 22 36 24 42 27M22 33C30 31 36 33 42 36M58 27C64 24 70 22 78 24',
  },
  {
    text: 'It got stuck in the basil. The basil does not mind; it likes company.',
    from: 'The gardener on the fifth floor',
    drawing:
      'M36 42H64L60 60H40ZM50 42C50 30 50 20 50 10M50 30C40 30 34 24 34 16C44 16 50 22 50 30M50 24C58 24 66 18 66 10C56 10 50 16 50 24',
  },
  {
    text: 'It came down on the highest key, and for once that was the right one.',
    from: 'The piano teacher',
    drawing: 'M16 14H84V50H16ZM30 14V50M43 14V50M57 14V50M70 14V50M26 14V34H33V14M53 14V34H60V14M66 14V34H73V14',
  },
  {
    text: 'All my clocks show a different time. When you came, one of them was right. I could not tell which.',
    from: 'The clockmaker',
    drawing: 'M28 34A22 22 0 1 0 72 34A22 22 0 1 0 28 34M50 34V20M50 34L60 40M50 16V15M50 53V52M32 34H31M69 34H68M36 14L30 8M64 14L70 8',
  },
  {
    text: 'A birthday cake for tomorrow, and nobody to try the cream. Imagine it: lemon, and very good.',
    from: 'The cook at number nine',
    drawing:
      'M26 34H74V54H26ZM26 42C32 48 36 38 42 44C48 50 52 38 58 44C64 50 68 38 74 42M50 34V20M50 20C45 15 50 12 50 8C52 12 55 15 50 20M18 56H82',
  },
  {
    text: 'A blackbird sings here from four o’clock on. You should throw a little earlier, or a little later.',
    from: 'Somebody under the roof',
    drawing:
      'M30 40C30 24 50 20 60 28L72 26L64 34C64 50 44 56 30 40ZM30 40L14 46M56 29V30M46 52V60M54 50V59M82 12V26M82 12L90 16M82 26A4 3 0 1 1 78 24',
  },
  {
    text: 'I got up to look for my slippers, and found your plane. The slippers are still missing.',
    from: 'A neighbour in socks',
    drawing:
      'M14 44C14 34 30 30 42 36C52 40 50 50 42 50H20C14 50 14 48 14 44ZM52 34C52 24 68 20 80 26C90 30 88 40 80 40H58C52 40 52 38 52 34ZM22 37C28 43 36 42 40 36M60 27C66 33 74 32 78 26',
  },
  {
    text: 'I have tied a tail to it. Now it flies worse, but it looks happy.',
    from: 'Juna, and her brother',
    drawing: 'M58 6L76 26L50 44L40 18ZM58 6L50 44M40 18L76 26M50 44C40 48 56 54 44 58C38 60 34 56 28 62',
  },
  {
    text: 'They promised rain. I waited at the window with my new umbrella. Then it was only you. Even better.',
    from: 'The lady with the umbrella',
    drawing: 'M16 34C18 12 82 12 84 34C76 28 68 28 62 34C56 28 46 28 40 34C34 28 24 28 16 34ZM50 30V54C50 62 40 62 40 55M50 17V11',
  },
  {
    text: 'My goldfish followed it with her eyes, the whole way. Nothing has impressed her so much since the move.',
    from: 'Somebody with a fish',
    drawing:
      'M34 16H66C82 26 82 54 62 58H38C18 54 18 26 34 16ZM26 30C40 26 60 34 75 29M40 44C46 36 56 38 60 44C56 50 46 52 40 44ZM60 44L67 39V49ZM46 43V44',
  },
  {
    text: 'I work at night and sleep by day. It is nice when somebody drops in during office hours.',
    from: 'The night porter',
    drawing:
      'M32 24C32 8 68 8 68 24V44C68 60 32 60 32 44ZM36 26A7 7 0 1 0 50 26A7 7 0 1 0 36 26M50 26A7 7 0 1 0 64 26A7 7 0 1 0 50 26M43 26V27M57 26V27M48 35L50 39L52 35M20 58H80',
  },
  {
    text: 'I have unfolded it and made a boat. It is on its way to you, but the gutter is slow.',
    from: 'The captain, retired',
    drawing: 'M20 40H80L70 54H30ZM50 40V8L74 34H50M46 14L28 34H46M10 60C20 56 26 62 36 60C46 56 52 62 62 60C72 56 80 62 90 60',
  },
  {
    text: 'There is a snail on my balcony. It set out for the geraniums on Monday. Your plane gave it quite a turn.',
    from: 'Balcony, second from the left',
    drawing: 'M16 52H74C84 52 86 40 84 32M84 32L80 24M84 32L90 25M34 36A16 16 0 1 1 62 46C56 56 38 54 34 44M42 38A8 8 0 1 1 54 42',
  },
  {
    text: 'I had locked myself out, and sat on the stairs. The plane slid under the door, and I laughed. Then I found the key.',
    from: 'Third floor, right',
    drawing: 'M20 32A12 12 0 1 0 44 32A12 12 0 1 0 20 32M44 32H84M74 32V42M84 32V44M28 32A4 4 0 1 0 36 32A4 4 0 1 0 28 32',
  },
  {
    text: 'I used to keep a lighthouse. I still leave a lamp on. Now I know what for.',
    from: 'The keeper',
    drawing: 'M42 56L46 20H56L60 56ZM44 20V12H58V20M42 12L51 6L60 12M66 14L88 8M66 18L88 24M36 14L14 8M36 18L14 24M44 38H58M30 56H72',
  },
  {
    text: 'I was telling a story about a whale and did not know how it ends. It ends with a paper plane.',
    from: 'Aunt Rosa',
    drawing:
      'M14 38C20 20 56 18 68 36C74 40 80 36 84 28L76 24M84 28L92 22M14 38C20 54 56 56 68 44C76 44 84 38 84 28M28 35V36M34 16C34 8 26 8 26 12M34 16C34 8 42 8 42 12M16 42C24 46 32 46 38 42',
  },
  {
    text: 'From here I can see the tree with the swing. At night it swings a little by itself. Did you know?',
    from: 'The last house but three',
    drawing: 'M30 60V30M12 26C10 10 28 4 36 10C52 6 58 22 48 28C40 36 16 36 12 26ZM48 24H80M60 24V50M74 24V50M56 50H78',
  },
  {
    text: 'A swallow flew beside it for a while. She seemed to have a few suggestions.',
    from: 'Somebody with field glasses',
    drawing: 'M20 58C30 30 54 8 80 8C82 30 60 48 34 50M20 58L62 24M44 49L48 36M56 44L58 28',
  },
  {
    text: 'The last window, and you got here. I have kept a light on for you the whole time. Come back whenever you like.',
    from: 'The end of the street',
    drawing: 'M12 34L84 10L60 54L44 38ZM44 38L84 10M44 38L42 54L52 46M22 52C20 46 12 48 16 54L22 60L28 54C32 48 24 46 22 52',
  },
];
