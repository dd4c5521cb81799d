/*
 * Exports a story that follows hot water downhill, with the prose kept in one string beside its
 * title, teaser, identifier and scene key. The route is the structure: spring basin, inn, bath
 * house, washing trough, the pipe under the road, foot basin, pond, ditch and river. The water
 * cools along the way, from jumping in the basin to being as warm as a hand at the end, so a stop
 * added or moved must suit the temperature at that point. There is no logic to run, and the only
 * import is a type, which disappears on compilation.
 */
import type { Story } from '../library';

/**
 * Some oddities in the text are deliberate and should survive proofreading. The child counts
 * “sixty-eight, sixty-nine, a hundred” and is answered “Seventy”; correcting her number would
 * remove the reason for the reply. The snow that does not arrive a hand's breadth above the water
 * is described at the basin and repeated in the last sentence, so both need the same wording,
 * while snow does settle on the cold things in between. There are seven boards: they are
 * introduced as seven, he kneels at the last but one beside the bath house, and he later hears all
 * seven from the bottom of the street.
 */
export const hotSprings: Story = {
  id: 'hot-springs',
  title: 'Snow on the Hot Springs',
  teaser: 'Mr Hirata walks the hot water down the hill through falling snow.',
  scene: 'hot-springs',
  body: `The water comes out of the mountain much too hot for anyone. It has been down there a long time and has forgotten what people are like. Every evening Mr Hirata walks it down through the village, and by the bottom of the hill it is fit for company.

He starts at the top. He has straw boots, a lamp on his hat, and a wooden paddle over his shoulder. It is January. It has been snowing since Tuesday, and the stone fox outside the shrine is in it up to the ears.

At the spring there is a stone basin with a fence, and in the basin the water jumps. This is the village’s kitchen. Baskets hang in it on strings, with a wooden tag on each to say whose they are. Mr Hirata looks at his watch and lifts out Mrs Ono’s eggs. Mrs Ono puts them in and goes home, and trusts to the rest of the world to be punctual.

Snow is falling on the basin, and none of it arrives. A hand’s breadth above the water each flake is there, and then it is not.

From here the water runs downhill in a channel made of planks. His tools are seven cedar boards. With a board in its slot, some of the water has to go round the long way, behind the storehouse, where the wall is cold. With the board out, it comes straight down. He owns a thermometer, a present from his daughter, and he keeps it safe at home in its box.

He rolls up his sleeve and puts in his elbow.

He thinks.

He lifts one board by the width of two fingers.

The first place on the way down is the inn. There is a pool in the garden there, among rocks, with a stone lantern at the edge, and in it sit three guests, up to the chin. They have folded towels on their heads and the snow has folded a second towel on top of each. One is a piano tuner. One drives a bus. The third retired on Friday and has been telling himself so.

“Hot?” asks Mr Hirata. “Ah,” says the bus driver, and that is the whole conversation.

He dips in the paddle and draws it through the pool, from the deep end to the shallow, because hot water likes to lie on top of cooler water and must be persuaded to share. The three heads rise and dip as he goes by. Then the surface closes, and the steam stands up on it again.

Below the inn is the bath house that belongs to the village. It is made of black wood, and costs nothing. The rules were written on the wall by his grandfather, and the third has faded so that nobody can read it, and everyone is careful not to break it.

A child is in there with her father. She may get out when she has counted to a hundred. Mr Hirata, kneeling in the snow at the last but one board, hears her through the wall. “Sixty-eight,” she says, “sixty-nine, a hundred.” There is a silence on her father’s side. Then somebody very patient says, “Seventy.”

After the people come the vegetables. There is a long trough under a roof where the women wash their greens in the morning, up to the wrists in warmth with the icicles hanging behind them. Now it is empty. One bucket has been left floating, and it goes round, touches the side, and goes round the other way.

And then the water goes under the road.

A pipe runs just beneath the stones, the whole length of the lower street, and so between two walls of snow higher than Mr Hirata’s hat there is a black wet road with a little steam on it, where it is never quite winter. A real fox has come down from the wood. She is standing in the middle, on the warmest part, lifting one foot and putting it back and lifting the next.

Mr Hirata waits until she has done all four.

At the bottom of the street, beside the bus stop, there is a stone bench with a basin for the feet. The last bus went at six. He brushes off the snow, sits down, takes off his straw boots and puts his feet in. He is testing the water. It is the final test of the evening, and he has always been thorough about it.

The heat comes up by way of the ankles. He can hear the whole length of his work from here, the seven boards one above the other up the hill, each with its own small fall and its own note, and he knows them as other people know their stairs.

Snow settles on his knees, and stays, and on the paddle, and on the roof of the bus stop, and on the timetable.

When he has gone in, and the lamp has gone from the hat to the hook and from the hook to nothing, the water is still on its way. It is as warm now as a hand. It goes past his gate, and through the pond where his nine carp lie side by side with their noses to the inlet, and under the hedge, and out across the white fields by a ditch that only he and the heron know about.

There it comes to the river, which is wide and black and has ice along both its banks, and which has so much cold of its own that you would think it could not notice.

But for about the length of one rice field, on the near side, there is no ice, and the ducks of the whole valley have known this for longer than there has been a village, and they lie there in the dark, close together, on the very last of the warmth, each with her head turned round and put away under a wing, and the snow comes down over the river and the fields and the road, and over the ducks. And there, a hand’s breadth above the water, it does not arrive.`,
};
