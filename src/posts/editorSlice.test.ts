import type { UnknownAction } from '@reduxjs/toolkit';

import * as editor from './editorSlice';
import type { EditorState } from './editorState';
import { getMediaKey, createTextBlock, type ImageBlock } from './mixedContent';

const after = (...actions: UnknownAction[]) =>
  actions.reduce(editor.communitySlice.reducer, editor.initialState);

const bodyOf = ({ inputData }: EditorState) =>
  inputData.mixedContent.map(
    (block) => block && (block.type === 'text' ? block.content : `<${block.type} ${getMediaKey(block)}>`),
  );

const type = (slot: number, value: string) =>
  editor.handleInputValueChangeAction({ target: `mixedContent|${slot}|text`, value });
const pick = (key: number, insertItemPos = -1, insertCursorPos = 0, isFirstItem = true) =>
  editor.handleImageDataSetAction({
    insertItemPos,
    insertCursorPos,
    isFirstItem,
    [key]: { imagePath: `file:///${key}` },
  });
const uploaded = (key: number) =>
  editor.handleImageDataSetAction({ [key]: { imagePath: `http://images/${key}`, imageId: 70 + key } });
const addLink = editor.handleLinkPreviewerSetAction({ insertItemPos: -1, data: { 0: {} } });
const removeImage = editor.handleImageDataCloseAction;
const image: ImageBlock = { type: 'image', payload: { 1: { imagePath: 'http://images/1' } } };

test.each([
  ['a photo splits the text at the cursor', [type(0, 'abcdef'), pick(1, 0, 3)], ['abc', '<image 1>', 'def']],
  [
    'several photos are inserted one before the other',
    [type(0, 'abcdef'), pick(1, 0, 3), pick(2, 0, 3, false)],
    ['abc', '<image 2>', '', '<image 1>', 'def'],
  ],
  ['without a cursor, a link is added at the end', [addLink], ['', '<link 0>', '']],
  [
    'a photo is added at the end if its slot has no text',
    [addLink, pick(1, 1, 0)],
    ['', '<link 0>', '', '<image 1>', ''],
  ],
  ['the end of an upload adds no second block', [pick(4), uploaded(4)], ['', '<image 4>', '']],
  [
    'removing a photo also removes the empty text after it',
    [type(0, 'abc'), pick(1), removeImage(1)],
    ['abc', null, null],
  ],
  [
    'removing a photo keeps a text that is not empty',
    [pick(1), type(2, ' '), removeImage(1)],
    ['', null, ' '],
  ],
  [
    'removing a photo keeps the empty text after another photo',
    [pick(1), pick(2), removeImage(1)],
    ['', null, null, '<image 2>', ''],
  ],
  [
    'removing a link keeps a photo with the same key',
    [addLink, pick(0), editor.handleLinkPreviewerCloseAction(0)],
    ['', null, null, '<image 0>', ''],
  ],
  ['a text for a removed block is ignored', [pick(1), removeImage(1), type(2, 'x')], ['', null, null]],
  [
    'a published post gets a text after each photo',
    [editor.handleMixedContentDataSetAction([image, image, createTextBlock('x')])],
    ['<image 1>', '', '<image 1>', 'x'],
  ],
])('%s', (_, actions, body) => expect(bodyOf(after(...actions))).toEqual(body));

test('an uploaded photo and a link preview are stored in the list of photos or links and in the body', () => {
  const data = { title: '기사', link: 'https://news' };
  const state = after(
    pick(4),
    addLink,
    uploaded(4),
    editor.handleLinkPreviewValueChangeAction({ idx: 0, key: 'data', value: data }),
  );
  expect(state.imageData).toEqual({ 4: { imagePath: 'http://images/4', imageId: 74 } });
  expect(state.linkPreviewerData).toEqual({ 0: { data } });
  expect(state.inputData.mixedContent[1]).toEqual({ type: 'image', payload: state.imageData });
  expect(state.inputData.mixedContent[3]).toEqual({ type: 'link', payload: state.linkPreviewerData });
});

const cursor = (target: number, value: boolean, selectionPos = 0) =>
  editor.handleMixedContentCursorSetAction({ target, value, selectionPos });

test.each([
  ['it moves to another text', [cursor(0, true, 5), cursor(2, true)], [2, 0], [0, 5]],
  ['the text loses the focus', [cursor(2, true, 1), cursor(2, false)], [-1, 0], [2, 1]],
  [
    'the former text reports its lost focus late',
    [cursor(0, true, 5), cursor(2, true, 1), cursor(0, false)],
    [2, 1],
    [2, 1],
  ],
])('the current and the former cursor when %s', (_, actions, now, before) => {
  const state = after(pick(1), ...actions);
  expect([state.mixedContentCursorPrev, state.mixedContentInputSelectionPosPrev]).toEqual(now);
  expect([state.mixedContentCursor, state.mixedContentInputSelectionPos]).toEqual(before);
});

test('a new photo is inserted after the previous ones, although the cursor has not moved', () => {
  const state = after(type(0, 'abc'), pick(1), cursor(0, true, 3), pick(2, 0, 3), pick(3, 0, 3, false));
  const { mixedContentCursorPrev: slot, mixedContentInputSelectionPosPrev: offset } = state;
  const next = editor.communitySlice.reducer(state, pick(4, slot, offset));
  expect(bodyOf(next).filter(Boolean)).toEqual(['abc', '<image 3>', '<image 2>', '<image 4>', '<image 1>']);
});

test('a reset empties the post, but not the edit flag and the cursor', () => {
  const state = after(
    editor.handleIsEditingSetAction(true),
    type(0, 'a'),
    pick(1),
    cursor(0, true, 1),
    editor.handleCommunityStoreResetAction(),
  );
  expect(state).toMatchObject({ isEditing: true, mixedContentCursorPrev: 0 });
  expect([state.inputData, state.imageData]).toEqual([editor.initialInputData, {}]);
});

describe('a restored draft', () => {
  test('has no pending requests and no photos whose upload had not ended', () => {
    const saved = after(
      type(0, 'a'),
      pick(1),
      uploaded(1),
      pick(2),
      editor.handleImageUploadAction({ idx: 2, body: new FormData() }),
      editor.handleWriteSubmitFailureAction({ message: '정지' }),
    );
    const state = after(editor.handleCommunityInputTempSetAction(saved));
    expect([state.isImageUploadRequesting, state.writeSubmitErrorData]).toEqual([false, {}]);
    expect(Object.keys(state.imageData)).toEqual(['1']);
    expect(bodyOf(state)).toEqual(['a', '<image 1>', '', null, null]);
  });

  test('from an older version of the app changes only the fields that it has', () => {
    const draft = JSON.parse('{ "inputData": { "title": "옛 글" }, "unknown": 1 }');
    const state = after(
      editor.handleCommunityTopicChangeAction(12),
      editor.handleCommunityInputTempSetAction(draft),
    );
    expect(state).toEqual({
      ...editor.initialState,
      selectedTopicType: 12,
      inputData: { ...editor.initialInputData, title: '옛 글' },
    });
  });
});
