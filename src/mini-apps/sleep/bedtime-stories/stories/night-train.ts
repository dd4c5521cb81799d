/*
 * Keeps a story in the second person and the past tense as one constant object, checked against
 * `Story` when it is compiled and free of side effects when it is loaded. The journey gives the
 * text its order: boarding, the first bends, a long halt in the forest, and the train moving on.
 * The cello in the lower berth ties these together, since it sounds when the carriage leans or
 * another train passes and is silent when the line is straight or the wheels are at rest. A new
 * passage has to respect that, or the rests lose their cause.
 */
import type { Story } from '../library';

/**
 * The bends follow a fixed rule: left sounds the lowest string, right the next one up. So “Left,
 * and right, and a long, long rest” is the low note, the higher one, then straight track, and the
 * closing bend to the left has to bring back the lowest string. All four sound together just for
 * the goods train. The halt rests on a sum: the run takes six hours and the timetable gives
 * eleven, so five are left to use up in the forest. The body opens right after the backtick,
 * because a line break there would become an empty first line.
 */
export const nightTrain: Story = {
  id: 'night-train',
  title: 'The Night Train',
  teaser: 'A sleeper through the snow, with a cello in the berth below you.',
  scene: 'winter-forest',
  body: `“The lower berth is taken,” said the attendant, “but I don’t think it will disturb you.” She slid back the door. In the lower berth lay a cello in its case, with the blanket drawn up to its shoulders.

It had a ticket of its own, she said. The man who played it was two carriages down, since they had booked late and could not be put together.

You went up the ladder, three rungs and a knee. At the top you found a lamp no bigger than an egg cup, a hook, a net for your glasses, and a bed made up so tightly that you got into it the way a letter gets into its envelope.

Your ticket went off with the attendant. She had a flat wooden case with a slot for every berth, and there it would stand until morning, so that nobody had to be woken and asked where they were going. She left you a card on which to order breakfast. Somebody had already filled in the one for the lower berth. Nothing, thank you, it said.

Then the platform left. It took with it a clock and a man with a broom, and after them went the lamps of the town, in a row at first, then singly, until there was only snow with the end of a pink evening on it.

You put out your own lamp to see better.

Spruces stood close along the line with their sleeves full of snow. Now and then they drew back for a shed, or for a field that nobody had walked on. Once there was a kitchen window with a person in it drying a plate, and you had time to see that the plate was blue. Then they closed up again, and the train ran on between them.

It was on the first long bend that the cello began.

The carriage leaned, and whatever it is that runs up through the wheels on a bend ran up into the case as well, and one string started to hum. You had it in your mattress before you had it in your ears. Then the line straightened and it stopped.

On a bend to the left it was the lowest string. On a bend to the right it was the next one up. The railway had been laid along a river, by men who saw no reason to argue with it, and so that evening the cello played the river, in two notes, with rests.

Left, and a rest.

Left, and right, and a long, long rest.

At ten the attendant changed her shoes for felt slippers, and from then on she went up and down the corridor with no more noise than a coat. She drew a blind here and there, and turned the heating down by one mark. She put straight a pair of boots that had been left pointing at each other.

Some time later the train slowed down, considered, and stopped. There was no station. There was a signal, and there were trees. Flakes came down through the light of the signal, and each was red for a moment on its way.

“Are we late?” somebody asked in the corridor.

“Early,” said the attendant.

She explained it under her breath. The whole journey could be done in six hours. But people do not like to be put out on a platform at four in the morning, so the timetable gave the train eleven, and it got rid of the extra ones up here in the forest, where they were in nobody’s way.

So the train stood and used up its time. With the wheels at rest there were smaller things to hear: a pipe ticking as it cooled, somebody turning over, somebody further along turning over in reply, and far ahead, where the engine was, a man unscrewing the cup from a flask. Snow slid off a branch, and the branch went up, relieved.

After a while a goods train came the other way. It was carrying timber and there was no end to it, and all four strings in the case below you woke and sang together with their mouths shut until the last wagon had gone by, and then lay down again one at a time.

Then nothing came, for as long as it liked.

You thought of your ticket, upright in its slot, with the cello’s beside it and the others to left and right, the whole sleeping train put away in a box under a brass catch. It had the name of your station printed on it. It would go on knowing that name all night, and you could leave it to the ticket.

When the train moved off again it did so with such care that it was the trees that seemed to go, the near ones first and then, a good while later, the ones behind them, and you would have sat up to look, only the pillow had by now got used to your head, and it seemed a pity to disturb it.

Beneath you the lowest string took up its note.

For the river was turning left there, as it had always done, around the foot of some hill that you never saw, and the carriage leaned after the river, and you leaned a little with the carriage, and the note went on for the whole of the bend, which was a very long one, and if it had an end you did not hear it.`,
};
