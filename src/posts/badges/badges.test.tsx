/*
 * Renders the badge rows and the post lists with small inputs, and compares every visible text, in
 * order, with a table. The rows pin down edge cases: 0 likes are shown but 0 views are not, a
 * rating of 0 is shown, and a notice hides all other badges. One shared post goes through both
 * list components, so their differences show side by side.
 */
import { render, screen } from '@testing-library/react-native';
import type { ReactTestInstance } from 'react-test-renderer';

import { AuthorRow } from './AuthorRow';
import { PostMetaLine } from './PostMetaLine';
import { TagList } from './TagList';
import { TopicBadgeRow } from './TopicBadge';
import { UserInfoRow } from './UserInfoRow';
import { PostCard } from '../lists/PostCard';
import { PostListRow } from '../lists/PostListRow';

/**
 * A date far in the future always reads as "방금 전", so the expected texts don't depend on the day
 * of the run.
 */
const soon = '2999-01-01';
/**
 * `image_count` is 4 although `image` has three entries. From this same post the card expects "+2"
 * and the list row "+3".
 */
const post = {
  title: '제목',
  image: ['a', 'b', 'c'],
  image_count: 4,
  view_cnt: 12345,
  like_cnt: 1,
  reply_cnt: 0,
  created: soon,
  nick_name: '길동',
  forum: { title: '카페' },
};
/**
 * Without `as const` the flag would have the type `string`, which doesn't fit a type that allows
 * only certain letters.
 */
const hidden = { ...post, report_delete_yn: 'Y' } as const;
const HIDDEN = '신고에 의해 숨김 처리된 게시글입니다.';

/**
 * Children are strings or nested elements. Joining them recursively gives one string for each
 * text, however it is split inside.
 */
const textOf = ({ children }: ReactTestInstance): string =>
  children.map((child) => (typeof child === 'string' ? child : textOf(child))).join('');

/* eslint-disable react/jsx-key -- The rows of a table, not children. */
test.each([
  [['카브린공지'], <TopicBadgeRow type={13} nickname="운영공지팀" isHot="Y" isCarTag="Y" />],
  [['zerur 공지'], <TopicBadgeRow type={13} auth="expert" notice="Y" isHot="Y" />],
  [
    ['HOT', '자유주제', '차량태그'],
    <TopicBadgeRow type={13} auth="expert" notice="N" isHot="Y" isCarTag="Y" />,
  ],
  [['구매고민', 'VS'], <TopicBadgeRow type={12} price="3000" isCarTag="Y" />],
  [
    ['카브팁', '정비', '0', '매트'],
    <TopicBadgeRow type={32} topicTag="카브팁" topicCategory="정비" rating={0} stuffName="매트" />,
  ],
  [['공지'], <TagList tagList={{ topic: '공지', is_notice: 'Y', is_hot: null }} />],
  [['자유주제', '차량 태그', '4.5'], <TagList tagList={{ topic: '자유주제', car_tag: 'Y', rating: 4.5 }} />],
  [['좋아요 12  | 방금 전'], <PostMetaLine like={12} views={0} postDate={soon} />],
  [['좋아요 0  | 조회수 1200  | 방금 전'], <PostMetaLine like={0} views={1200} postDate={soon} />],
  [['리콜 알리미'], <AuthorRow isRecall auth="admin" nickname="운영" />],
  [['운영'], <AuthorRow auth="admin" nickname="운영" lv={3} />],
  [['길동', 'Lv.'], <AuthorRow nickname="길동" />],
  [[], <UserInfoRow auth="expert" nickname="기자" level={3} />],
  [['길동', 'Lv. 3'], <UserInfoRow auth="normal" nickname="길동" level={3} />],
  [['제목', '길동', '+2', '카페 · ', '방금 전', '12,345', '1', '0'], <PostCard item={post} />],
  [['제목', '길동', '카페 · ', '방금 전', '12,345', '1', '0'], <PostCard item={post} isReadOnly />],
  [[HIDDEN, '카페 · ', '방금 전', '12,345', '1', '0'], <PostCard item={hidden} />],
  [['제목', '길동', '12,345', '1', '방금 전', '+3'], <PostListRow item={post} />],
  [
    ['제목', '7', '길동', '12,345', '1', '방금 전'],
    <PostListRow item={{ ...post, reply_cnt: 7, image: [''] }} />,
  ],
  [[HIDDEN], <PostListRow item={hidden} />],
])('reads %j', (texts, element) => {
  render(element);
  // `queryAllByText` returns an empty list when nothing matches, where `getAllByText` would throw.
  // The expert's row without any text needs this.
  expect(screen.queryAllByText(/./).map(textOf)).toEqual(texts);
});
