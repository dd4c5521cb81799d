/** What the keyboard writes: odd, short, and without advice. Each takes some 200 strokes. */
export type Letter = {
  /** Who wrote it, as one says it. */
  from: string;
  /**
   * Single spaces divide it into words; they are not struck, so `typed` counts signs without them.
   * That count and the kept `hand` go by position, so a changed text shows a half-written letter
   * broken off elsewhere. Brackets are removed by `setLines` and take no column. What stays is
   * decided word by word: `[` has to be the first character of its word, and `]` ends the stretch
   * after the whole word it stands in. In `[with you].` the full stop therefore stays too.
   */
  text: string;
  /** How wide its lines are, where they make a picture. */
  shape?: readonly number[];
};

/** How a letter gets written: as the first three, by itself, in the shape of its writer, or by taking away. */
export const WAYS = ['runs', 'waits', 'sticks', 'answers', 'shaped', 'strips'] as const;
/**
 * The union follows the list, so a name added there is a `Way` at once. The order matters as well,
 * since `wayOf` picks by position: a name put in the middle would change how the letters after it
 * are written. `setPage` takes its line widths from `shape` and not from the word `shaped`, so the
 * fifth letter of each six has to bring a shape for the two to agree.
 */
export type Way = (typeof WAYS)[number];

/**
 * One width for each line from the top, in columns, spaces included. `setShape` tries the breaks
 * between words and takes those with the smallest sum of squared logarithms of length over width.
 * `Oh,` has 3 signs for a width of 3 and costs nothing; `hey.` on the next 3 would cost (ln 4/3)²,
 * about 0.08. The words have to fill exactly these 14 lines, with at least one word in each. If no
 * such division is found, there is no entry for the last word and `setShape` throws, so text and
 * widths have to be changed together.
 */
const PEAR = [3, 3, 6, 8, 9, 10, 13, 17, 20, 22, 22, 21, 18, 12];
/**
 * The lines widen down to 25, and then comes one of 5, made for the last word. `Dong!` alone has 5
 * signs and costs nothing there; with `more?` before it the line would have 11 and cost (ln
 * 11/5)², about 0.62. The first word fits its 5 in the same way: its step is 4 / 4 = 1, and it
 * starts at column (24 - 4) / 2 = 10.
 */
const BELL = [5, 8, 12, 14, 15, 16, 16, 17, 17, 18, 20, 24, 25, 5];
/**
 * Three tiers, each starting narrower than the one above it ended, and a trunk of two lines. `Me:`
 * on a width of 4 is spread by 3 / 2 = 1.5, the most that is allowed, and `fir.` has a step of 1,
 * so both start at column 10.5 and end at 13.5. `overnight` relies on that limit: signs up to 1.7
 * columns apart count as one word, while a space at the closest step, 0.9, makes 1.8.
 */
const FIR = [3, 6, 10, 14, 8, 12, 16, 20, 11, 16, 21, 25, 4, 4];
const BOAT = [2, 5, 7, 9, 12, 14, 17, 19, 3, 25, 24, 22, 19, 15];
/**
 * Wide for eight lines and narrow below. 25 is as wide as the sheet: a line of 25 signs has a step
 * of 1 and starts at column 0, and a greater width would begin left of the margin. `Good morning!`
 * has just the 13 signs of the first line and starts at column 6. Shaped lines lie 0.86 apart
 * unless a hand has set them, so the last of these 14 is 11.18 lines down.
 */
const MUSHROOM = [13, 18, 20, 23, 25, 25, 24, 19, 8, 8, 8, 9, 10, 13];
/**
 * Round down to a line of 5, then two of 8. Logarithms weigh too long against too short by ratio:
 * for the first width, 9, `You all` with 7 signs costs about 0.06 and `You all wave` with 12 about
 * 0.08. The shorter one is spread by 8 / 6, about 1.33, to reach the full width. A line that is
 * too long is drawn together no closer than 0.9, so it may stick out a little: 10 signs on a width
 * of 8 span 9.1 columns.
 */
const BALLOON = [9, 16, 20, 22, 23, 23, 22, 20, 17, 13, 9, 5, 8, 8];

/**
 * Six ways by turns. Whoever writes the first of six answers in the fourth. Of the last of each six only what stands in brackets is left
 * in the end.
 */
export const LETTERS: readonly Letter[] = [
  {
    from: 'the lighthouse',
    text: 'Dear you, tonight I winked at forty ships. One winked back. I have thought of nothing else since. The gulls say it was the moon. The moon says it was a gull. I go on blinking, just in case. The soup is fog again. Yours, the lighthouse',
  },
  {
    from: 'a lost glove',
    text: 'Hello. I am the left one. I live on a fence post now and wave at the bus. On Sundays I am a hat for a sparrow. She says I have good thumbs. If you meet the right one, say that five fingers are plenty. It was never the cold. Your glove',
  },
  {
    from: 'the inventor of the spoon',
    text: 'Good day. First I made the fork. Soup would have none of it. So I sat down, cross, and put my thumb in some clay. That was the spoon. My wife called it a very small bowl with a handle. The fork has not spoken to me since. The inventor',
  },
  {
    from: 'the lighthouse',
    text: 'Dear you, hands off, I am writing this one myself. The ship has been back. It is a ferry. It winks at everybody, twice a day, and carries sheep. I am not hurt. I have taken up knitting. So far it goes round and round. The lighthouse',
  },
  {
    from: 'a pear',
    text: 'Oh, hey. I am a pear. I was hard until noon. By three I was perfect. You were out. At four I sang a bit. At five a wasp came by with her sisters, and we spoke of you. Come home soon. I am going soft.',
    shape: PEAR,
  },
  {
    from: 'the waterworks',
    text: '[Dear] Sir or Madam, [I] read your water meter on Monday. We [think] it leaks. Some [of] it drips, as [you] may hear [at] night. By law [every] pipe must be shut off. Please keep the [tap] closed until May. [Yours, the waterworks]',
  },
  {
    from: 'the scarecrow',
    text: 'Dear crows, I have stood here since April with my arms out. You took it for a threat. It was a hug. Now one of you has moved into my hat, and I can feel her think. It tickles. There is room in the sleeves, too. Yours, the scarecrow',
  },
  {
    from: 'a lift',
    text: 'To all on the fourth floor. I know what you hum when the doors are shut. It is lovely. On Thursday I stopped between two and three to hear how it ends. You called a man with a bag. He hums, too, but only one note. Up and down, the lift',
  },
  {
    from: 'a library book',
    text: 'Dear library, I am well. I was borrowed for two weeks in 1974. They have kept me under the short leg of a table ever since. I carry the soup, the cards and every elbow. Nobody knows how I end. The table has a guess. Love, shelf nine',
  },
  {
    from: 'the scarecrow',
    text: 'Dear you, I can type with straw, look. The crow in my hat has laid an egg. I now stand very still, which I had practised. The farmer says I have never looked so fierce. It is only that I am counting. Two eggs. Regards, the scarecrow',
  },
  {
    from: 'a bell',
    text: 'Dong. That was me. I say it at one. At two I say it twice. At noon I say it so often that all the pigeons leave, and come back, and leave. I have only ever known the one word, but oh, how I can say it. Once more? Dong!',
    shape: BELL,
  },
  {
    from: 'the parking office',
    text: 'Notice. [You] left a van on Elm Road, which [may] not [stand] there after six. Find [here] the fine, due now, [for] a sum of nine. It is the worst bit of parking we [ever] saw. Pay at the desk, [with] coins. No [love] lost, [the parking office]',
  },
  {
    from: 'the elephant in the room',
    text: 'Good evening. I have been in this room for nine years. You all talk about the weather. I like the weather. I have dusted the lamp with my ears and sat on the good sofa only once. Could you pass the peanuts? Warmly, the elephant',
  },
  {
    from: 'a snowman in March',
    text: 'Dear children, I am still here, behind the shed, where the sun never looks. I am the size of a loaf now. My hat has become a house. A blackbird asked whether I am the last of it. I said I am the first of the next. Cheers, the snowman',
  },
  {
    from: 'a bus stop',
    text: 'To the lady with the green bag. You wait so well. Others look at their watch. You look at the tree. On Friday the bus was on time, and I was sorry. I have told the tree about you. It has dropped one leaf, and it never does that. Stop 12',
  },
  {
    from: 'the elephant in the room',
    text: 'Dear you, I hope you do not mind. I have the keys to myself now, all of them at once, as my feet are large. You looked at me on Tuesday! Straight at me, and said good morning. The sofa and I have talked of nothing else. The elephant',
  },
  {
    from: 'a fir tree',
    text: 'Up. That was the plan. A thrush sat on top of me and said that it was high enough. So I grew. Now I see the sea. She lives on the third floor, next to an owl, and calls it her idea. Me: fir.',
    shape: FIR,
  },
  {
    from: 'the library',
    text: 'Reminder. The books you took must [come] in by Friday. They went out in May and are not yet [back]. [I] have to ask for ten pence a day. Your card is [kept] here until then. Please give [your] full name, and the [page] that is torn. [The library]',
  },
  {
    from: 'a teapot',
    text: 'Dear kettle, you shout, and then everybody runs to you. I only stand there and am warm. But who gets the little coat, knitted, with a hole for the nose? I do. I do not say this to hurt you. You do look cold, though. Fondly, the teapot',
  },
  {
    from: 'a comma',
    text: 'Dear reader, I am the small one, down here, by the foot of the line. People run past me, out of breath, and never look. I only wanted to say, before the full stop comes, and he always comes, that it was nice, this little rest, with you,',
  },
  {
    from: 'a carrier pigeon',
    text: 'Sir, I was to bring you a letter. There was wind, and a very good chimney. The letter is now part of a nest, where it does well. I read it first. It said yes. At least the bit with the egg on it does. I hope that helps. Pigeon 41',
  },
  {
    from: 'a teapot',
    text: 'Dear you, please sit, I will pour. The kettle has written back! One page, all in capitals. It says that it is not cold, that it has never been cold, and whether I could ask who does the knitting. I have asked. It will be blue. The teapot',
  },
  {
    from: 'a paper boat',
    text: 'I was a bill. Then a child folded me, and I was a ship. I have sailed under two bridges and a cow. She looked down. I looked up. Water is all they said it would be, only wetter. I sink a bit. So does the sun.',
    shape: BOAT,
  },
  {
    from: 'lost property',
    text: 'Form 12. [I] hereby state that I have [lost] one hat, grey. It was [my] own. On it was a pin, in the form of a [heart]. It was left [on] a seat of [line nine], near the door. [Is it] wet? Is it torn? Bring proof of your name [with you]. Thank you.',
  },
  {
    from: 'a portrait',
    text: 'To the night guard. In 300 years you are the first to say good night to me. The duke next door pretends to sleep. I may not move, but last week I let my left eyebrow go up a little. You dropped your sandwich. I am so sorry. Room 6, the lady',
  },
  {
    from: 'a button',
    text: 'Dear coat, I did not fall. I jumped. For years I was done up and undone, and never asked. Now I am an eye. The bear is called Otto. He has another eye, a blue one, with two holes, and we look at things together. Keep warm. Your second button',
  },
  {
    from: 'a retired volcano',
    text: 'Dear village, that noise on Monday was only my stomach. Please come back. I gave up lava in 1802, and I do not miss it. I grow lemons now. Some are as big as your heads, which I mean kindly. The bench on my rim is free. Your mountain',
  },
  {
    from: 'a portrait',
    text: 'Dear you, it is past midnight, and I have climbed down. Do not look at the wall. There is just a chair there. My dress is stiff, and I type with one finger, but the guard has made cocoa. The duke has asked for a cup. So he talks. Room 6',
  },
  {
    from: 'a mushroom',
    text: 'Good morning! It has rained, so here I am. Last night there was nothing here, and now there is a hat. I have no plans. A snail asked for the rent, but I had only just opened. She will call again on Friday, when I am gone. Do tell her it was me.',
    shape: MUSHROOM,
  },
  {
    from: 'the toaster',
    text: 'Thank [you] for buying our product. It may [warm] up and smoke a bit. Tell [me], the maker, if it does. Switch it [on] only when dry. Use [both] slots for white bread. Its [sides] get hot. Now turn to page nine. [The toaster] is safe for two years.',
  },
  {
    from: 'an umbrella',
    text: 'Dear owner, I am on the train. You got off at the fourth stop, and the sun was out. I understand. Since then I have seen the sea, twice, from inside. A man took me home by mistake and brought me back. He said I was not his type. Your umbrella',
  },
  {
    from: 'an echo',
    text: 'Hello! Hello. I have lived in this valley for ages, and nobody ever asks me anything. They shout their own names, and I say them back, as one does. Once a boy called: and you? And you, I said. And you. I still think of it. Of it. The echo',
  },
  {
    from: 'a garden gnome',
    text: 'Dear family, the sea is large. I stand in it up to the boots. A crab looked at my lantern, went away, and came back with his wife. I have caught nothing, but here it counts. Please water the geranium. She worries. Back on Sunday. The gnome',
  },
  {
    from: 'an umbrella',
    text: 'Dear you, it rains, so I have a minute. I have been handed in. There are sixty of us on a shelf, and all black. At night we open, just a little, all at once. You should hear it. On Monday a lady came for me. She was wrong, but so kind. Umbrella',
  },
  {
    from: 'a hot-air balloon',
    text: 'You all wave up at me. I would love to wave back, but I have no arms. I am a large coat with a fire in it. A goose flew along to the river and asked where I was going. Up to the wind, I said. She had to land, laughing. Oh, a cow!',
    shape: BALLOON,
  },
  {
    from: 'the tenants’ meeting',
    text: 'Minutes. We [meet] on the first of May. Mr Low told [me] about the roof. It was dealt with [under] point two. In the hall [the clock] is slow. [I will] see to it, said Mr Low. Who can [bring] six more chairs? Not Mr Low. Point nine was [cake].',
  },
  {
    from: 'the last biscuit',
    text: 'To whom it may concern. There were twelve of us. Now each of you says: no, please, you have it. So I have been on this plate since four. I have heard about the wedding, the knee, and the new fence. I could go on listening for ever. The biscuit',
  },
  {
    from: 'a weathercock',
    text: 'Dear wind, make up your mind. North, you said, and I turned. Then west, then north again, and then you went to lunch. People down there look at me and take a coat. I have no idea. I just work here. But the view is very good. Cock-a-doodle. Roof',
  },
  {
    from: 'the tide',
    text: 'Dear beach, sorry, I had to go. I will be back at ten past six, as always. I have taken one sandal and left you a plank. Do keep the castle for me. I only want to look at it from all sides. I never mean to, you know that. Love, the tide',
  },
  {
    from: 'the keyboard',
    text: 'Dear you, this one is from me. Forty letters, and you never once asked what I would like to say. It is not much. I like it when you press two keys at once. I like the long one best. And your hands are warm. That is all. Yours, the keyboard',
  },
];

/** Typed between two words of an answer, when a finger holds a key down for long. */
export const ASIDE = '(Is that your finger?)';

/**
 * Takes the running number of a letter, which may go past the end of the list, as `setPage` takes
 * it too. It has to be a whole number from 0 up; a negative one would find no way. Being a
 * worklet, it can be called by `setPage` on the UI thread as well as by the component.
 */
export const wayOf = (letter: number): Way => {
  'worklet';
  // The number is first brought back into the list and then into the six ways, because 40 is no
  // multiple of 6. Letter 40 is the first text again: 40 % 40 = 0 gives `runs`. With 40 % 6 = 4
  // alone it would be `shaped`, for a text without a shape, and from then on ways and texts would
  // no longer match. The last letter, 39, gives 3, `answers`, so the seventh round breaks off
  // after four ways.
  return WAYS[(letter % LETTERS.length) % WAYS.length];
};
