/*
 * Gives the reader the part of a turtle for one night, in a story stored as a constant with its
 * id, title, teaser and scene name beside it. Two movements run through the text together, the
 * whale’s song and the rising tide, and they end at the same moment, so a cut in one has to be
 * matched in the other. Between them the day’s fish go in and the turtle finds its ledge, which
 * has to happen before the water turns. Nothing is computed here, and the one import is a type
 * that is gone after compiling.
 */
import type { Story } from '../library';

/**
 * The song has a fixed order: the gate, the climbing run, the cellar, the ending, a breath, and
 * the gate again. The last round breaks it by not going back to the gate, which is how the reader
 * knows that it is over. The crabs’ rule, start at low water and stop at high, has to hold for the
 * same reason. The tide is told by what it covers, from the flat rock to the boats on the beach,
 * and the sea fans lean towards the land until it turns, then the other way. The snug ledge
 * explains why loose things drift off and the turtle stays.
 */
export const whaleSong: Story = {
  id: 'whale-song',
  title: 'The Whale Who Sang the Tide',
  teaser: 'You are a turtle tonight, and there is a song in the water.',
  scene: 'underwater',
  body: `Tonight you are a turtle, a green one, about as wide as a kitchen table, and you have been one for sixty years. You are rowing along over the reef in the last of the light. Each stroke takes you further than you would expect.

On a beach you weigh as much as two men and a dog. Here you weigh nothing, and you have never got tired of it.

There is a place beside the big brain coral where turtles stop at this hour. You stop there. You hang in the water with your arms out, and the yellow surgeonfish come up and clean your shell, nibbling the day’s green off it with small quick mouths. You feel it only at the edges, where it tickles.

A ray is waiting for her turn behind you. She has folded down her corners.

Then the whale begins.

He is out beyond the reef, where the bottom goes away and the blue has nothing in it. He sings with his head down and his tail up, quite still. From here he is about as loud as someone singing at the sink at the other end of the house.

First there is a groan, like a gate. Then there is a run of notes that climbs up and looks over the top. Then he goes down to the cellar and stays there for some time, moving furniture. When he has got to the end, he comes up for air, and goes back, and starts again with the gate.

It is last year’s song, up to a point. A new ending came in from the west this winter. Some whale from another coast had it, and somebody liked it, and now they all sing it, across four thousand miles of sea, and no one can think how it used to go.

The hermit crabs will tell you that he sings in the tide. They are sure of it. He starts when the water is low and he leaves off when it is high, and a crab can put two and two together.

You have your own opinion. But you have noticed that nobody cares to swim out there and ask him, and perhaps put him off.

In it comes, then.

It comes through the gap in the reef and lifts the sea fans, so that they all lean towards the land. It covers the flat rock, and the rock with the hole in it. It brings cool water with it, from outside, and puts it down in layers among the warm.

The sun has gone, and the fish of the day are going in. The parrotfish has backed into her crack, and is blowing a bubble, a large clear one, out of her own mouth, which she will pull round her like a sleeping bag. The wrasse has dived into the sand and drawn it up to his chin. Small blue fish go down between the branches of a coral, one to each gap, and the coral shuts nobody out.

The fish of the night have not got up yet.

So there is a quarter of an hour that belongs to neither. It happens every evening. The whole reef is empty, with all its doors open, and you row down the middle of it, past the purple fans and the orange, which are both grey now, and there is only the song in the street.

You go up for your air. Your head comes out into a warm night with an island in it. Somebody has a fire on the beach, and somebody else is laughing at a thing said earlier. You breathe out, and in. For a turtle that is plenty, it will do until the small hours, and you tip forward and let yourself down.

The water is higher by a man’s arm.

Your ledge is where you left it. It is a long low shelf of old coral with clean sand underneath, and over the years your shell has rubbed a place in the roof that is exactly as high as you are. You slide in. There is a small knock, which is you, fitting.

Now nothing can roll you out or float you off. The swell comes over the reef and goes back, and moves the sand a little, and the weed, and the tip of your tail, which you have left outside.

Your heart was never a hasty one. It gives a beat, and has a look round, and gives another.

Out in the blue he has come to the cellar again, and you go down there with him, from step to step, to where the notes are so wide that there is room to lie down in one, and there you wait for the next, and you do not mind at all which of them it is.

The sea is coming up over the last of the rocks, over the sandbank, and in among the roots at the edge of the island, and along the beach, where the boats have been lying on their sides all day, and now the first of them feels the water under it, and stirs, and stands up.

He sings the new ending, the one from the west, very softly, since it is the last time through, and when he has done he does not go back to the gate.

And the tide stops as well. Under their shells the hermit crabs look at each other. For as long as it takes to think of nothing, the whole sea stands at the top of itself, and does not lean towards the land or away from it, and then, with nobody singing, it turns over and begins to go out, past the sea fans, which bow to the other side, and past your ledge, and it takes with it whatever is loose, a little sand, some weed, the end of a thought that you were having, and leaves you where you are.`,
};
