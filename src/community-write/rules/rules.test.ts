/*
 * Checks the rules of the write screen as pure functions, without a store or a rendered form. Two
 * posts are the base of the larger tests: one as it is before the user enters anything, and one
 * with the inputs of all topics filled. A test passes either of them through `change`, which
 * returns a copy, so no test alters the data of the next. The resulting post goes to the payload
 * builder or to the submit rules. Smaller tables cover addresses, topic numbers, review lengths
 * and averages.
 */
import { noSelections } from '@/cars/selectionListSlice';
import { initialState, type EditorInputs, type StarPoints } from '@/posts/editorState';
import { createTextBlock, type ImageBlock, type LinkBlock } from '@/posts/mixedContent';

import { findLinkAddress } from './linkAddress';
import { createCommunityWritePayload } from './payload';
import { toPostInProgress, type PostInProgress } from './postInProgress';
import { getHeaderTopicName, getTopicTypeParameter } from './requestTopic';
import { getAveragePoint, getReviewLength } from './reviews';
import { checkIsFilled, checkIsSubmitBtnActive } from './submitRules';

/**
 * Texts and stars may be given in part, because `change` merges them field by field. Any other
 * field has to be given whole.
 */
type Change = Partial<Omit<PostInProgress, 'inputData' | 'starPointData'>> & {
  inputData?: Partial<EditorInputs>;
  starPointData?: Partial<StarPoints>;
};

/**
 * Only `inputData` and `starPointData` are merged one level deeper. The other fields replace the
 * old value, so `carData: {}` really clears the car, and `imageData: {}` removes all photos. To
 * clear a text, a test has to pass an empty string.
 */
const change = (post: PostInProgress, { inputData, starPointData, ...rest }: Change): PostInProgress => ({
  ...post,
  ...rest,
  inputData: { ...post.inputData, ...inputData },
  starPointData: { ...post.starPointData, ...starPointData },
});

const empty = toPostInProgress({ community: initialState, selectionList: noSelections });
/**
 * 100 letters are exactly `MIN_OWNER_REVIEW_LENGTH`, so one letter less makes an owner review
 * incomplete.
 */
const long = (letter: string) => letter.repeat(100);
/**
 * Has both a path on a server and an id, as `isVisibleBlock` keeps a photo only if it is on the
 * server and its id is not null.
 */
const photo = (id: number) => ({ imagePath: `http://images/${id}`, imageId: id });

/** A post in which all inputs of all topics are filled. */
const full = change(empty, {
  inputData: {
    title: '제목',
    content: '내용',
    budget: '4천',
    productName: '매트',
    pros: '장',
    cons: '단',
    price: '3500',
    allReview: long('총'),
    performance: long('성'),
    design: long('디'),
    option: long('옵'),
    maintenance: long('유'),
    fuelEfficiency: '연',
    exteriorColor: '흰색',
    interiorColor: '전체',
    mixedContent: [createTextBlock('본문')],
  },
  starPointData: {
    starPoint: 4,
    averagePoint: 2.5,
    performancePoint: 1,
    designPoint: 2,
    optionPoint: 3,
    maintenancePoint: 4,
    fuelEfficiencyPoint: 5,
  },
  imageData: { 1: photo(7), 2: photo(8), 3: photo(9) },
  carData: { gradeId: 10 },
  consultingCarData: { brand: '기아', model: 'K5', grade: '노블레스', gradeId: 20 },
  productCategoryData: { productId: 5 },
  showroomData: { id: 30 },
  serviceCenterData: { id: 40 },
});

describe('the body of a request', () => {
  // The plain text gets a line break after each text block, while `extra` keeps the blocks
  // themselves as JSON.
  const mixed = { title: '제목', contents: '본문\n', extra: '[{"type":"text","content":"본문"}]' };
  const scored = { title: '제목', score: 4, pros: '장', cons: '단' };
  // Both long reviews send the same list, but name the id field differently. The first entry is
  // for the whole car and takes its rating from `averagePoint`, here 2.5. Only the last item
  // differs: fuel efficiency for the test drive, maintenance for the owner.
  const items = (idField: string, last: [number, number, string]) =>
    [[1, 2.5, long('총')], [11, 1, long('성')], [12, 2, long('디')], [13, 3, long('옵')], last].map(
      ([id, rating, review_detail]) => ({ [idField]: id, rating, review_detail }),
    );

  // Topic 30 has no entry in `TOPIC_FIELDS`, so only the common fields remain. For topic 100, the
  // forum id 2 replaces the 101 that was passed in, because the fields of the topic are spread
  // last.
  test.each([
    [101, { ...mixed, notice: 'Y' }],
    [100, { ...mixed, id_forum: 2 }],
    [13, mixed],
    [12, { ...mixed, price: '4천' }],
    [29, { ...mixed, id_cargrade: 10 }],
    [
      42,
      {
        id_cargrade: 20,
        exterior_color: '흰색',
        interior_color: '전체',
        contents: '내용',
        title: '기아 K5 노블레스',
      },
    ],
    [41, { id_cargrade: 10, price: '3500', pre_drive_review_details: items('review_type', [9, 5, '연']) }],
    [11, { id_cargrade: 10, price: '3500', review_items: items('id_review_item', [14, 4, long('유')]) }],
    [32, { ...scored, id_carstuff_category: 5, stuff_name: '매트' }],
    [27, { ...scored, id_carbrand_show_room: 30 }],
    [28, { ...scored, id_carbrand_as_center: 40 }],
    [26, { id_cargrade: 10, score: 4, contents: '내용' }],
    [30, {}],
  ])('of topic %i', (topic, fields) => {
    // The photos are removed because they would add `images` to every row. `toStrictEqual` also
    // fails on a key whose value is undefined, which `toEqual` would ignore.
    expect(createCommunityWritePayload(topic, change(full, { imageData: {} }), 101)).toStrictEqual({
      id_forum: 101,
      ...fields,
    });
  });

  test('contains the car tags, the vote and the photos', () => {
    // The first tag has no grade, so its year 5 is sent. The second has grade 6, so its year 4
    // must not appear in the result.
    const post = change(full, {
      carTagData: { 0: { id: 0, isNoGrade: true, yearId: 5 }, 2: { id: 2, gradeId: 6, yearId: 4 } },
      carComparisonData: { carOne: { gradeId: 1 }, carTwo: { gradeId: 2 } },
    });
    expect(createCommunityWritePayload(30, post)).toStrictEqual({
      images: [7, 8, 9],
      id_cargrades: [6],
      id_carmodel_years: [5],
      target1: 1,
      target2: 2,
    });
  });

  test('leaves out invisible blocks, and uses the address of a link that has no preview', () => {
    // Key 4 is not in `full.imageData`, so this block gets a local file without an id, like a
    // photo that is not uploaded.
    const image = (key: number): ImageBlock => ({
      type: 'image',
      payload: { [key]: full.imageData[key] ?? { imagePath: 'file:///a' } },
    });
    const data = { title: '기사', image: '', link: 'https://news' };
    const link: LinkBlock = { type: 'link', payload: { 0: { url: '', data } } };
    const unconfirmed: LinkBlock = { type: 'link', payload: { 1: { url: ' a.kr/1 ' } } };
    const address = { title: 'https://a.kr/1', link: 'https://a.kr/1' };
    const mixedContent = [
      createTextBlock('가'),
      image(2),
      createTextBlock(),
      null,
      image(4),
      link,
      unconfirmed,
      image(1),
      createTextBlock('나'),
    ];
    const post = change(full, {
      inputData: { mixedContent },
      linkPreviewerData: { ...link.payload, ...unconfirmed.payload },
    });
    const { extra, ...body } = createCommunityWritePayload(13, post);
    expect(JSON.parse(extra!)).toEqual([
      createTextBlock('가'),
      image(2),
      link,
      { type: 'link', payload: { 1: { url: '', data: address } } },
      image(1),
      createTextBlock('나'),
    ]);
    // The ids follow the order of the body, 8 before 7, and photo 9 is missing because no block
    // shows it. This list replaces the common one, which would be 7, 8, 9. The empty text is not
    // in `extra`, but still adds its line break to `contents`.
    expect(body).toEqual({ title: '제목', contents: '가\n\n나\n', images: [8, 7], links: [data, address] });
  });
});

// If the address is the whole text, it keeps its quotes. Within other text, quotes, angle brackets
// and final punctuation end it. The closing parenthesis stays only if the address has an opening
// one. "2.5" is no domain, because the last part needs at least two letters.
test.each([
  ['naver.me/xYz1', 'https://naver.me/xYz1'],
  ['한글.kr', 'https://한글.kr'],
  ['https://a.kr/by?q=https://b.kr', 'https://a.kr/by?q=https://b.kr'],
  ['a.kr/by?q=https://b.kr', 'a.kr/by?q=https://b.kr'],
  ['[뉴스] 새 그랜저\nhttps://a.kr/1?b=2 에서 보기', 'https://a.kr/1?b=2'],
  ['링크:http://a.kr/그랜저(자동차).', 'http://a.kr/그랜저(자동차)'],
  ['그랜저 후기 (https://a.kr/1)', 'https://a.kr/1'],
  ['https://a.kr/?q="그랜저"', 'https://a.kr/?q="그랜저"'],
  ['<iframe src="https://a.kr/1"></iframe>', 'https://a.kr/1'],
  ['‘https://a.kr/1’', 'https://a.kr/1'],
  ['그랜저 후기 <https://a.kr/1>', 'https://a.kr/1'],
  ['2.5 시승기 m.blog.naver.com/kavrin/1 참고', 'https://m.blog.naver.com/kavrin/1'],
  ['이 링크 보세요', undefined],
  ['한국.한국/차', 'https://한국.한국/차'],
])('the address in "%s" is %s', (text, address) => expect(findLinkAddress(text)).toBe(address));

// An empty object counts as a chosen car here, since only its presence is checked. One car alone
// is no vote, so topic 12 becomes 13.
test.each([
  [101, { carOne: {}, carTwo: {} }, 12],
  [12, { carOne: {} }, 13],
  [100, {}, 13],
  [29, { carOne: {}, carTwo: {} }, 29],
])('topic %i with the vote %j is sent as topic %i', (topic, pair, sent) =>
  expect(getTopicTypeParameter(topic, pair)).toBe(sent),
);

test('the title of the post screen depends on the budget, and not on the topic in the path', () => {
  expect([getHeaderTopicName(13, { price: '0' }), getHeaderTopicName(12, {})]).toEqual([
    '구매고민',
    '자유주제',
  ]);
});

test.each([101, 100, 13, 12, 29, 42, 41, 11, 32, 27, 28, 26])(
  'a post of topic %i can be sent if all inputs are filled, and not if they are empty',
  (topic) => {
    expect([checkIsSubmitBtnActive(topic, full), checkIsFilled(topic, full)]).toEqual([true, true]);
    expect([checkIsSubmitBtnActive(topic, empty), checkIsFilled(topic, empty)]).toEqual([false, false]);
  },
);

// Each row spoils one thing in the full post. The vote fails with one car, but passes with none or
// two. The 99 letters with a line break are 100 characters, but the break doesn't count. Topic 30
// has no rules, so it can never be sent.
test.each<[number, Change]>([
  [13, { inputData: { title: '   ' } }],
  [13, { inputData: { mixedContent: [createTextBlock(' '), null, null] } }],
  [13, { carComparisonData: { carOne: { gradeId: 1 } } }],
  [12, { inputData: { budget: '' } }],
  [29, { carData: {} }],
  [42, { inputData: { interiorColor: '' } }],
  [41, { imageData: { 1: photo(7), 2: photo(8) } }],
  [41, { starPointData: { fuelEfficiencyPoint: 0 } }],
  [11, { inputData: { maintenance: `${'유'.repeat(99)}\n` } }],
  [32, { productCategoryData: {} }],
  [27, { showroomData: {} }],
  [28, { inputData: { cons: '' } }],
  [26, { starPointData: { starPoint: 0 } }],
  [30, {}],
])('a post of topic %i can not be sent with %j', (topic, lack) =>
  expect(checkIsSubmitBtnActive(topic, change(full, lack))).toBe(false),
);

// Input counts even if it is not enough to send, such as a title of one space. A field that the
// form of the topic doesn't have is ignored, such as a budget in topic 13.
test.each<[number, Change, boolean]>([
  [13, { inputData: { title: ' ' } }, true],
  [13, { carTagData: { 0: { id: 0 } } }, true],
  [13, { inputData: { budget: '1' } }, false],
  [27, { linkPreviewerData: { 0: {} } }, true],
  [26, { imageData: { 1: photo(7) } }, false],
  [11, { starPointData: { averagePoint: 1 } }, false],
])('a post of topic %i with only %j contains input: %s', (topic, input, isFilled) =>
  expect(checkIsFilled(topic, change(empty, input))).toBe(isFilled),
);

test.each([
  ['a b', 3],
  ['a  b', 2],
  ['a\nb', 2],
  ['\t', 0],
])('the text %j has a length of %i', (text, length) => expect(getReviewLength(text)).toBe(length));

// 13 / 4 = 3.25 is rounded up to 3.3. Scores of 0 stay in the divisor: 9 / 4 = 2.25 gives 2.3.
test.each([
  [[4, 3, 3, 3], 3.3],
  [[5, 4, 0, 0], 2.3],
  [[3, 3, 3, 3], 3],
])('the average of the stars %j is %d', (stars, average) =>
  expect(getAveragePoint(1, ...stars)).toBe(average),
);
