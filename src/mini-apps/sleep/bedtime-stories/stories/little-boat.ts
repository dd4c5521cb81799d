/*
 * Supplies one bedtime story as plain data: a single object with an id, its texts and the name of
 * a scene, and no logic of its own. The import is type-only and vanishes when the code is
 * compiled, so the module loads nothing else and the object is ready as soon as it is imported.
 * The `Story` annotation has the compiler check the object right here, so a required field left
 * out or misspelt is reported in this place. The text moves by sound: the houses round the lake go
 * quiet one after another while the boat drifts, unsteered, to its own landing.
 */
import type { Story } from '../library';

/**
 * The body is a template literal, so its line breaks belong to the text: a blank line parts two
 * paragraphs, and a paragraph wrapped by hand or indented to match the code would carry that into
 * the string. Some details lean on each other. The east shore is two miles off when the dog is
 * called and again in the last sentence, where the listening is turned round. The houses are
 * counted one, two, and then the count is given up. The star that moves from right to left of the
 * mast shows the drift before the river explains it.
 */
export const littleBoat: Story = {
  id: 'little-boat',
  title: 'The Little Boat on the Still Lake',
  teaser: 'With no wind left, you lie and hear the far shore go to bed.',
  scene: 'moonlit-sea',
  body: `The wind goes home before you do. It has been with you since noon, and a little after eight it hands you back the sail, and there you are in the middle of the lake, in a small wooden boat, with half a sandwich.

You could row. The oars are under the seat. You look at them, and they look comfortable where they are.

So you let the sail down and pull a fold of it over your legs, and you lie back with your jacket folded under your head, on the bottom boards, which have kept the afternoon in them. From down here there is no lake. There is an edge of varnished wood, and above it a great deal of sky with the blue going out of it.

People live all round the water, but too far off to be seen. You can hear them, though. On an evening without wind a cold lake takes whatever sound is put on it and carries it across level and whole, like a full cup, and sets it down beside your ear.

Someone on the east shore is putting away spoons.

You hear each one. There are four small spoons and a large one, and a fork that had got in among them.

Then a dog is called indoors. His name is Bruno and he is busy. “Bruno,” says a woman, two miles away, at your elbow. Nothing. “Bruno, there’s cheese.” And you hear him come, all the way along a wooden jetty, with his toenails.

A door shuts. That is one house.

Further up, a boy has been practising the trumpet. It is the same tune every time, and every time there is a wrong note near the end, and by now you would miss it. He plays it once more, wrong note and all. Then come two clicks, which are the clasps of the case.

That is two.

At the campsite a tent is zipped up, along the bottom and round the corner. It is unzipped again. A pair of shoes is taken in. On a veranda beyond it two men are playing cards, and you can hear that one of them is pleased.

Someone has a radio by an open window, and a man is reading out the heights of the rivers, for people with barges. He goes upstream from town to town and gives each of them its number. At the bridge, no change. At the lock, no change. Below the mill it has gone up a little.

No change, says the radio.

You eat the half sandwich, lying down. A crumb rolls under your collar and you let it stay.

The boat does not seem to be going anywhere. But there was a star to the right of the mast, and now it is to the left.

This is only a river, after all, having a rest. It comes in at the north end out of the hills, and for six miles it sits down, and then at the south end, by the alders, it gets up and goes on. Whatever is left floating here comes down to the alders by and by, no faster than a cow. Your own landing is beside the alders. The people who built it there had thought about this, and they seldom rowed.

Somebody taps a toothbrush on the side of a glass.

On the east shore a voice says good night up a flight of stairs, and a much smaller one says it down again. The man on the radio is switched off in the middle of a river, and the rest of the towns must get through until morning without being told their number.

You have stopped keeping count of the houses. They end in their own ways, one with a bolt, another with a pair of shutters that need oil and will need it tomorrow.

A fish turns over, close by, and the ring it has made goes out in all directions, and a part of it passes beneath you and lifts the boat by the thickness of a coin, and puts it back.

You could look over the side to see how far you have come, and you think about this, and it is pleasant to think about, and your head stays where it is on the jacket.

After that the lake has nothing more to bring you, and so it brings you that, from both shores, with the same care as it brought the spoons, and you lie between the one silence and the other and can hardly tell them apart.

Now there are reeds. They begin as a whisper along one side of the boat, and then along both, and they part in front and come together again behind, taking their time over it, as they do for the ducks, and there is a smell of mint, which grows here with its feet in the water, and which the boat has leaned on.

The boat goes in among them as far as it always goes, and there it stops, an arm’s length from the landing, and it is a good while before you notice this, and a good while longer before you have made up your mind that nothing needs to be done about it.

And the last sound on the lake tonight, which anyone lying awake on the east shore, two miles off, would hear as clearly as if it were in the room with them, is the small creak of a board, and the rustle of a sail, as you turn over on your side.`,
};
