export type YesNo = 'Y' | 'N';

/** An `AUTH_TYPE`. An expert writes for the media partner. */
export type MemberRole = 'normal' | 'admin' | 'expert';

/** A topic number or a post id: a number from a screen, its text from a link. */
export type IdParam = number | string | undefined;

export type Rating = number | string;

/** The badge of a brand whose car the writer owns. */
export type UserBrand = { image: string; brand?: string };

export type PostLink = { title: string; image: string; link: string };

/** One block of a mixed body. A payload has one key, and readers take whatever stands under it. */
export type ReceivedContentBlock =
  | { type: 'text'; content: string }
  | { type: 'image'; payload: Record<string, { imagePath: string; imageId?: number }> }
  | { type: 'link'; payload: Record<string, { url: string; data: PostLink }> };

/** The chips of a list item, in key order. An entry that is null is no chip. */
export type PostTagSet = {
  topic?: string | null;
  rating?: Rating | null;
  is_hot?: YesNo | null;
  is_notice?: YesNo | null;
  car_tag?: YesNo | null;
  closed?: string | null;
  cafe_owner?: string | null;
};

/** The board that holds a post: a `FORUM_ID`, or a cafe with its `FORUM_STATUS` and its owner. */
export type PostForum = { id: number; title: string; forum_state: number; id_user: number };

/** What a post and its list item have in common. */
type PostHeading = {
  id_contents: number;
  /** A `COMMUNITY_TOPIC_TYPE`. */
  type: number;
  title: string;
  tag?: PostTagSet;
  id_user: number;
  nick_name: string;
  auth: MemberRole;
  lv: number;
  user_brand?: UserBrand[];
  like_cnt: number;
  reply_cnt: number;
  view_cnt: number;
  created: string;
  /** Hidden after reports. */
  report_delete_yn?: YesNo;
};

export type CommunityPostSummary = PostHeading & {
  /** The first one is the thumbnail. */
  image?: string[];
  image_count?: number;
  forum?: Pick<PostForum, 'title'> & Partial<PostForum>;
};

export type TaggedGrade = {
  id_cargrade: number;
  brand: string;
  /** Of the model. */
  name: string;
  year: number;
  grade: string;
  image_url: string;
  price: number;
  discount: number;
  discount_rate: number;
  state: number;
  rating: number;
};

export type TaggedModel = {
  id_carbrand: number;
  id_carmodel: number;
  id_carmodel_year: number;
  brand: string;
  name: string;
  year: number;
  grade: string;
  image_url: string;
  min_price: number;
  max_price: number;
  grade_count: number;
  rating: number;
};

/** One side of a two-car vote. A post carries both as flat fields that begin with "tg1_" and "tg2_". */
export type VsTargetCar = {
  id_cargrade: number | null;
  brand: string;
  model: string;
  model_year: string;
  grade: string;
  price: number;
  discount: number;
  discount_rate: number;
  state: number;
  rating: number;
  image: string;
  /** Of the votes. */
  count: number;
};

type VsPairFields = { [Field in keyof VsTargetCar as `tg${1 | 2}_${Field}`]: VsTargetCar[Field] };

/** The car of a review, a known defect or a stock inquiry. */
type ReviewedCarFields = {
  id_cargrade: number;
  id_carbrand: number;
  id_carmodel: number;
  car_brand: string;
  car_model: string;
  car_model_year: number;
  car_grade: string;
  car_price: number;
  car_image: string;
  car_rating: number;
  /** The grade's sale state. */
  state: number;
};

export type ReviewItem = { rating: Rating; review_detail: string };

type TopicFields = {
  /** The budget as text in topics 12 and 13; the final or the promotion price in 11 and 41. */
  price: number | string;
  /** Overall, then by `OWNER_REVIEW_ITEMS` (11) or `TEST_DRIVE_REVIEW_ITEMS` (41). */
  review_item: ReviewItem[];
  /** A test-drive review from before they had five items. */
  restored_yn: YesNo;
  rating: Rating;
  pros: string;
  cons: string;
  /** Of the showroom or the service centre. */
  name: string;
  address: string;
  id_carbrand_show_room: number;
  id_carbrand_as_center: number;
  stuff_name: string;
  carstuff_category: string;
  id_carstuff_category: number;
  /** The three gaps of a recall's notice. */
  text_1: string;
  text_2: string;
  text_3: string;
  target_quantity: number;
  recall_info: string;
  exterior_color: string;
  interior_color: string;
};

type BodyFields = {
  contents: string;
  /** The mixed body as JSON text. It takes the place of `contents`, `images` and `links`. */
  extra: string;
  /** `extra`, parsed by the client when the post is stored. */
  mixedContent: ReceivedContentBlock[];
  images: string[];
  id_images: number[];
  links: PostLink[];
  grades: TaggedGrade[];
  models: TaggedModel[];
};

export type CommunityPost = PostHeading &
  Partial<BodyFields & TopicFields & ReviewedCarFields & VsPairFields> & {
    type_name: string;
    forum: PostForum;
    /** Stands in for the topic's name. "내차사진" marks a photo of the writer's own car. */
    topic_tag?: string;
    topic_category?: string;
    notice?: YesNo;
    is_hot?: YesNo;
    is_like?: YesNo;
    /** The viewer is told of new comments. */
    is_push?: YesNo;
    /** The grade that the viewer voted for, 0 for none. */
    is_vote?: number;
    /** "N" for a deleted post. */
    open_yn?: YesNo;
  };

export type CommunityComment = {
  id_comment_info: number;
  id_user: number;
  nickname: string;
  auth: MemberRole;
  user_level: number;
  user_brand?: UserBrand[];
  /** May be empty beside a photo or a link. */
  comment: string;
  image_url?: string;
  id_image?: number | null;
  link?: string | null;
  link_title?: string | null;
  link_image?: string | null;
  created: string;
  like_yn: YesNo;
  like_cnt: number;
  reply_cnt: number;
  report_delete_yn?: YesNo;
  /** The replies, which have none of their own. */
  infos?: CommunityComment[];
};

/** A page of comments, the best comments, or a thread: one comment with its replies. */
export type CommentPage = { infos: CommunityComment[]; total_comment_count: number; current_page: number };

export type CommunityPageInfo = {
  /** From 1. */
  current: number;
  /** Of the pages. */
  total: number;
  /** Of the items. */
  contents_total: number;
};

/** The reply body of a paged list. */
export type PagedReply<Item> = { data: Item[]; page?: CommunityPageInfo };

/** One page of an endless list. */
export type InfinitePage<Item> = { result: Item[]; nextPage: number; isLast: boolean };

export type GradeReviewItem = {
  id_contents: number;
  type: number;
  type_name: string;
  /** When it is empty, `contents` stands in. */
  title: string;
  contents: string;
  is_hot: YesNo;
  is_car_tag: YesNo;
  rating: Rating | null;
  price: number | string | null;
  stuff_name: string | null;
  nickname: string;
  user_level: number;
  user_brand?: UserBrand[];
  image_url: string;
  like_cnt: number;
  view_cnt: number;
  reply_cnt: number;
  created: string;
};

export type GradeReviewPage = { infos: GradeReviewItem[]; current_page: number; total_article_count: number };
