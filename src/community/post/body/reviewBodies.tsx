import { Fragment, type ComponentProps } from 'react';

import { checkDecimal } from '@/core/format';
import {
  OWNER_REVIEW_ITEMS,
  RATED_ITEM_TEXTS,
  matchRatingsToItems,
  TEST_DRIVE_REVIEW_ITEMS,
  type RatedItem,
} from '@/posts/ratedItems';
import { reviewShapes } from '@/ui/icons/reviewShapes';

import { Block, MixedContent, PostImageList, PostLinkList, PostText, Spaced, TitledPostText } from './blocks';
import {
  PriceBox,
  RatingBox,
  ReviewedCar,
  ReviewTargetHeader,
  type BodyProps,
  type CarBodyProps,
} from './boxes';

const CarTagItemWrapper = (props: CarBodyProps) => (
  <Spaced top={24}>
    <ReviewedCar {...props} />
  </Spaced>
);

/** A review with a total rating and several rated items. Each of them has stars and a text. */
function RatedCarBody({
  priceTitle,
  items,
  ...props
}: CarBodyProps & { priceTitle: string; items: readonly RatedItem[] }) {
  const { review_item, price, images } = props.post;
  // `overall` rates the whole car. `rated` are the ratings of single items, such as the design.
  const { overall, rated } = matchRatingsToItems(items, review_item);
  return (
    <>
      {overall && (
        <Block>
          <RatingBox name="총점" rating={checkDecimal(overall.rating)} content={overall.review_detail} />
        </Block>
      )}
      <Block>
        <PriceBox title={priceTitle} price={price} />
      </Block>
      <PostImageList images={images} />
      <Block>
        {overall &&
          rated.map(({ item, rating, review_detail }) => (
            <Fragment key={item}>
              <RatingBox isMarginTop name={RATED_ITEM_TEXTS[item].label} rating={rating} />
              <Spaced top={10}>
                <PostText content={review_detail} />
              </Spaced>
            </Fragment>
          ))}
        <CarTagItemWrapper {...props} />
      </Block>
    </>
  );
}

export const OwnerReviewBody = (props: CarBodyProps) => (
  <RatedCarBody {...props} priceTitle="최종 거래가" items={OWNER_REVIEW_ITEMS} />
);

/** A test drive review in an old format, which has only one text and no ratings. */
const RestoredTestDriveReviewBody = (props: CarBodyProps) => (
  <>
    <Block>
      <PostText content={props.post.review_item?.[0]?.review_detail} />
      <CarTagItemWrapper {...props} />
      <PostLinkList links={props.post.links} />
    </Block>
    <PostImageList images={props.post.images} />
  </>
);

export const TestDriveReviewBody = (props: CarBodyProps) =>
  props.post.restored_yn === 'Y' ? (
    <RestoredTestDriveReviewBody {...props} />
  ) : (
    <RatedCarBody {...props} priceTitle="프로모션가" items={TEST_DRIVE_REVIEW_ITEMS} />
  );

export const ShortReviewBody = (props: CarBodyProps) => (
  <Block>
    <ReviewedCar {...props} />
    <RatingBox isMarginTop name="별점" rating={props.post.rating || null} content={props.post.contents} />
  </Block>
);

type Target = Pick<ComponentProps<typeof ReviewTargetHeader>, 'icon' | 'name' | 'info'>;

/** A review of a product, a showroom or a service centre, with its good and its bad sides. */
const ProsAndConsBody = ({ post, ...target }: BodyProps & Target) => (
  <>
    <Block>
      <ReviewTargetHeader {...target} rating={post.rating} />
      <RatingBox isMarginTop name="총점" rating={post.rating || null} />
      <TitledPostText isMarginTop title="장점" content={post.pros} />
      <TitledPostText isMarginTop title="단점" content={post.cons} />
      <PostLinkList links={post.links} />
    </Block>
    <PostImageList images={post.images} />
  </>
);

export const ProductReviewBody = ({ post }: BodyProps) => (
  <ProsAndConsBody
    post={post}
    icon={reviewShapes.ico_product_review}
    name={post.stuff_name}
    info={post.carstuff_category}
  />
);

export const ShowroomReviewBody = ({ post }: BodyProps) => (
  <ProsAndConsBody post={post} icon={reviewShapes.ico_showroom} name={post.name} info={post.address} />
);

export const ServiceCenterReviewBody = ({ post }: BodyProps) => (
  <ProsAndConsBody post={post} icon={reviewShapes.ico_service_center} name={post.name} info={post.address} />
);

/** The body of a post about a known defect of a car. */
export function CarIssueBody(props: CarBodyProps) {
  const { mixedContent, contents, links, images } = props.post;
  return (
    <>
      <Block>
        <ReviewedCar {...props} />
      </Block>
      {mixedContent ? (
        <MixedContent blocks={mixedContent} />
      ) : (
        <>
          <Block>
            <Spaced>
              <PostText content={contents} />
            </Spaced>
            <PostLinkList links={links} />
          </Block>
          <PostImageList images={images} />
        </>
      )}
    </>
  );
}
