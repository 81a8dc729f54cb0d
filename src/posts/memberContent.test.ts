import {
  sanitizeBlocks,
  sanitizeCafes,
  sanitizeCommentPage,
  sanitizePost,
  sanitizePosts,
} from './memberContent';

const link = { title: '제목', image: 'https://a.example/b.png', link: 'https://a.example' };
const photo = { type: 'image', payload: { 0: { imagePath: 'https://a.example/c.png', imageId: 3 } } };

test('the body of a post keeps only blocks that can be shown', () => {
  const linkBlock = (data: unknown) => ({ type: 'link', payload: { 0: { url: '', data } } });
  const blocks = [
    { type: 'text', content: '본문' },
    { type: 'text', content: { a: 1 } },
    { type: 'text' },
    null,
    '글',
    photo,
    linkBlock(link),
    linkBlock({ ...link, title: { a: 1 }, image: 7 }),
  ];
  expect(sanitizeBlocks(blocks)).toEqual([
    { type: 'text', content: '본문' },
    photo,
    linkBlock(link),
    linkBlock({ link: link.link }),
  ]);
  expect(sanitizeBlocks([{ type: 'image', payload: { 0: { imagePath: 7, imageId: 3 } } }])).toEqual([
    { type: 'image', payload: { 0: { imageId: 3 } } },
  ]);
  expect(sanitizeBlocks({ 0: photo })).toBeUndefined();
});

test('a post loses its malformed fields, and empty or missing fields stay as they are', () => {
  const forum = { id: 1, title: '게시판' };
  const sound = { id_contents: 7, title: '제목', forum, links: [link], images: [link.image], price: null };
  const received = {
    ...sound,
    contents: ['a'],
    pros: {},
    links: [link, { title: '주소 없음' }, null],
    images: [link.image, 7, {}],
    grades: 'none',
    topic_tag: { a: 1 },
  };
  expect(sanitizePost(received)).toEqual(sound);
  expect(sanitizePosts([{ title: 2024, image: [{}, 'a.png'] }, null])).toEqual([
    { title: '2024', image: ['a.png'] },
  ]);
});

test('a comment and its replies lose their malformed fields', () => {
  const reply = { id_comment_info: 2, comment: '답글', link: null };
  const infos = [{ id_comment_info: 1, comment: {}, image_url: 7, infos: [{ ...reply, link_title: [] }, 3] }];
  expect(sanitizeCommentPage({ infos, current_page: 1 })).toEqual({
    infos: [{ id_comment_info: 1, infos: [reply] }],
    current_page: 1,
  });
});

test('a list of cafes loses malformed cafes and malformed fields', () => {
  const sound = { id: 1, title: '세차', description: null, thumbnail: '', is_joined: false };
  const owner = { nickname: {}, lv: 3, user_brand: [{ image: 7 }, null] };
  const broken = { id: 2, title: { a: 1 }, description: ['b'], thumbnail: 7, user_detail: owner };
  const contents_list = [{ id_contents: 3, title: {} }, null];
  expect(sanitizeCafes([sound, null, broken, { id: 3, contents_list }])).toEqual([
    sound,
    { id: 2, user_detail: { lv: 3, user_brand: [{}] } },
    { id: 3, contents_list: [{ id_contents: 3 }] },
  ]);
});
