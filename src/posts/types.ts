export type YesNo = 'Y' | 'N';

/** An `AUTH_TYPE`. An "expert" writes for the service's media partner. */
export type MemberRole = 'normal' | 'admin' | 'expert';

/** The ID of a post, a topic, a comment or a cafe. Screens pass it as a number, and links contain it as a string. */
export type IdParam = number | string | undefined;

export type Rating = number | string;

/** A badge next to an author's name: the author owns a car of this brand. */
export type UserBrand = { image: string; brand?: string };

export type PostLink = { title: string; image: string; link: string };

/** A text, a photo or a link in the body of a post. Each `payload` contains one photo or link, under any key. */
export type ReceivedContentBlock =
  | { type: 'text'; content: string }
  | { type: 'image'; payload: Record<string, { imagePath: string; imageId?: number }> }
  | { type: 'link'; payload: Record<string, { url: string; data: PostLink }> };

/** The tags that lists show for a post, in the order in which the server sends them. Null values show no tag. */
export type PostTagSet = {
  topic?: string | null;
  rating?: Rating | null;
  is_hot?: YesNo | null;
  is_notice?: YesNo | null;
  car_tag?: YesNo | null;
  closed?: string | null;
  cafe_owner?: string | null;
};

/** The board or cafe to which a post belongs. `forum_state` is a `FORUM_STATUS`, and `id_user` is the cafe's owner. */
export type PostForum = { id: number; title: string; forum_state: number; id_user: number };

/** The fields that the server returns for a post both in lists and on its own. */
type PostHeading = {
  id_contents: number;
  /** A `COMMUNITY_TOPIC_TYPE`. */
  type: number;
  /** Missing for some topics, such as reviews of cars. */
  title?: string | null;
  tag?: PostTagSet;
  id_user: number;
  nick_name: string;
  auth: MemberRole;
  /** The author's level in the community. */
  lv: number;
  user_brand?: UserBrand[];
  like_cnt: number;
  reply_cnt: number;
  view_cnt: number;
  created: string;
  /** "Y" if the post is hidden because members have reported it. */
  report_delete_yn?: YesNo;
};

export type CommunityPostSummary = PostHeading & {
  /** The addresses of the photos. Lists show the first one. */
  image?: string[];
  image_count?: number;
  forum?: Pick<PostForum, 'title'> & Partial<PostForum>;
};

export type TaggedGrade = {
  id_cargrade: number;
  brand: string;
  /** The name of the car model. */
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

/**
 * One of the two cars in a vote. A post contains both as fields with the prefixes "tg1_" and "tg2_": see
 * `VsPairFields`.
 */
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
  /** The number of votes for this car. */
  count: number;
};

type VsPairFields = { [Field in keyof VsTargetCar as `tg${1 | 2}_${Field}`]: VsTargetCar[Field] };

/** The car that a review, a defect report or a stock inquiry is about. */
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
  /** For a purchasing question or a free post, the author's budget as text. For a review, the price of the car. */
  price: number | string;
  /**
   * The ratings of an owner's or a test-drive review. The first item rates the whole car. The others follow in the
   * order of `OWNER_REVIEW_ITEMS` or `TEST_DRIVE_REVIEW_ITEMS`.
   */
  review_item: ReviewItem[];
  /** "Y" for an old test-drive review, written before these reviews had five ratings. */
  restored_yn: YesNo;
  rating: Rating;
  pros: string;
  cons: string;
  /** The name of the reviewed showroom or service centre. */
  name: string;
  address: string;
  id_carbrand_show_room: number;
  id_carbrand_as_center: number;
  stuff_name: string;
  carstuff_category: string;
  id_carstuff_category: number;
  /** These three texts are inserted into the sentences of a recall notice. */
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
  /**
   * The texts, photos and links in their order, as JSON text. If it is set, it replaces `contents`, `images` and
   * `links`.
   */
  extra: string;
  /** The parsed `extra`. The app adds this field when it puts the post into the store. */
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
    /** Shown in place of the topic's name. "내차사진" marks a photo of the author's own car. */
    topic_tag?: string;
    topic_category?: string;
    notice?: YesNo;
    is_hot?: YesNo;
    is_like?: YesNo;
    /** "Y" if the user is notified of new comments. */
    is_push?: YesNo;
    /** The ID of the car for which the user has voted, or 0. */
    is_vote?: number;
    /** "N" if the post was deleted. */
    open_yn?: YesNo;
  };

export type CommunityComment = {
  id_comment_info: number;
  id_user: number;
  nickname: string;
  auth: MemberRole;
  user_level: number;
  user_brand?: UserBrand[];
  /** The text. It may be empty if the comment has a photo or a link. */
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
  /** The replies. They have no replies themselves. */
  infos?: CommunityComment[];
};

/** A page of comments, the best comments, or a thread: one comment with its replies. */
export type CommentPage = { infos: CommunityComment[]; total_comment_count: number; current_page: number };

export type CommunityPageInfo = {
  /** The number of this page. The first page is 1. */
  current: number;
  /** The number of pages. */
  total: number;
  /** The number of items on all pages together. */
  contents_total: number;
};

/** The server's reply with one page of a list. */
export type PagedReply<Item> = { data: Item[]; page?: CommunityPageInfo };

/** One page of an endless list. */
export type InfinitePage<Item> = { result: Item[]; nextPage: number; isLast: boolean };

export type GradeReviewItem = {
  id_contents: number;
  type: number;
  type_name: string;
  /** If the title is empty, lists show `contents` in its place. */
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
