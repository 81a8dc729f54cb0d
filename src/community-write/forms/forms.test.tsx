import { act, fireEvent, screen } from '@testing-library/react-native';
import { TextInput } from 'react-native';

import { COMMUNITY_TOPIC_TYPE, COMMUNITY_TOPIC_TYPE_NAME, type TopicExcept } from '@/core/config/constants';
import { initialState, type StarField, type PostTextField } from '@/posts/editorState';
import { openEditor } from '@test/editorScreens';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { createCommunityWritePayload } from '../rules/payload';
import { readPostInProgress, toPostInProgress, type PostInProgress } from '../rules/postInProgress';
import { checkIsFilled } from '../rules/submitRules';
import { COMMUNITY_TOPIC_LIST } from '../screen/TopicBar';

runService();
beforeEach(() => signInAs('new@example.com'));

const { recall: _, bestshot: _photos, kavtip: _tips, ...written } = COMMUNITY_TOPIC_TYPE;
const TOPICS = Object.entries(written) as [string, TopicExcept<'recall'>][];

const empty = toPostInProgress({ community: initialState, selectionList: {} });

const withText = (post: PostInProgress, field: string, value: string) => ({
  ...post,
  inputData: { ...post.inputData, [field]: value },
});
const withStars = (post: PostInProgress, field: string, value: number) => ({
  ...post,
  starPointData: { ...post.starPointData, [field]: value },
});

test.each(TOPICS)(
  'everything that the user enters in the form of %s is sent, and counts as input when the topic changes',
  async (_name, topic) => {
    await openEditor({ type: topic });
    for (const input of screen.UNSAFE_getAllByType(TextInput)) fireEvent.changeText(input, '글');
    for (const star of screen.queryAllByRole('radio', { name: /4점$/ })) fireEvent.press(star);
    const post = await act(async () => readPostInProgress());

    const texts = (Object.keys(post.inputData) as PostTextField[]).filter(
      (field) => post.inputData[field] === '글',
    );
    const stars = (Object.keys(post.starPointData) as StarField[]).filter(
      (field) => field !== 'averagePoint' && post.starPointData[field] === 4,
    );
    const bodyOf = (changed: PostInProgress) => JSON.stringify(createCommunityWritePayload(topic, changed));
    const sent = bodyOf(post);
    expect({
      unsent: [
        ...texts.filter((field) => bodyOf(withText(post, field, '')) === sent),
        ...stars.filter((field) => bodyOf(withStars(post, field, 0)) === sent),
      ],
      unmissed: [
        ...texts.filter((field) => !checkIsFilled(topic, withText(empty, field, '글'))),
        ...stars.filter((field) => !checkIsFilled(topic, withStars(empty, field, 4))),
      ],
    }).toEqual({ unsent: [], unmissed: [] });
    expect(texts.length + stars.length).toBeGreaterThan(0);
  },
);

/** Other screens open the editor with these topics. The topic bar has no button for them. */
const WITHOUT_CHIP = ['partner', 'contentsStock'];

test.each(TOPICS.filter(([name]) => !WITHOUT_CHIP.includes(name)))(
  '%s can be chosen in the topic bar',
  (_name, topic) => expect(COMMUNITY_TOPIC_LIST).toContain(COMMUNITY_TOPIC_TYPE_NAME[topic]),
);
