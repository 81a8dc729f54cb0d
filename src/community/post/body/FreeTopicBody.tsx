import { CarTagItem } from '@/cars/cards/CarTagItem';
import { hasVsPair, isCarTagged } from '@/posts/postFacts';
import { CommunityInsuranceBtn } from '@/ui/buttons/InsuranceButtons';
import { Typography } from '@/ui/text/Typography';

import { Block, MixedContent, PostImageList, PostLinkList, PostText, Spaced } from './blocks';
import { FactBox, factTextStyle, type CarBodyProps } from './boxes';
import { VsVoteBox } from './VsVoteBox';

type Props = CarBodyProps & { handleVsVotePress: () => void };

/** The cars that the author has tagged. */
function PostCarTagList({ post, isFreeTopic, handleCarTagPress }: CarBodyProps & { isFreeTopic: boolean }) {
  // The author can tag a whole model, or one of its versions (a grade).
  const grades = (post.grades ?? []).map((tag) => ({
    ...tag,
    gradeId: tag.id_cargrade,
    statusNum: tag.state,
    discountRate: tag.discount_rate || null,
  }));
  const models = (post.models ?? []).map((tag) => ({
    ...tag,
    isNoGrade: true,
    brandId: tag.id_carbrand,
    minPrice: tag.min_price,
    maxPrice: tag.max_price,
    numOfGrades: tag.grade_count,
  }));
  return (
    <>
      {[...grades, ...models].map((tag, index) => (
        <Spaced key={index} top={24}>
          <CarTagItem {...tag} model={tag.name} image={tag.image_url} handleCarTagPress={handleCarTagPress} />
        </Spaced>
      ))}
      {!isFreeTopic && <CommunityInsuranceBtn isCarTag />}
    </>
  );
}

/**
 * The body of a post with a text, photos, links and tagged cars. Questions about a purchase have the same body, but
 * with `isFreeTopic={false}`: the author of the question then also sees a button for an insurance quote.
 */
export function FreeTopicBody({ isFreeTopic = true, ...props }: Props & { isFreeTopic?: boolean }) {
  const { post } = props;
  const cars = (
    <>
      {hasVsPair(post) && <VsVoteBox {...props} isFreeTopic={isFreeTopic} />}
      {isCarTagged(post) && <PostCarTagList {...props} isFreeTopic={isFreeTopic} />}
    </>
  );
  if (post.mixedContent) {
    return (
      // Each block has a margin at its top. The negative margin removes the margin of the first block.
      <Spaced top={-20}>
        <MixedContent blocks={post.mixedContent} />
        <Block>{cars}</Block>
      </Spaced>
    );
  }
  return (
    <>
      <Block>
        <PostText content={post.contents} />
        {cars}
        <PostLinkList links={post.links} />
      </Block>
      <PostImageList images={post.images} />
    </>
  );
}

/** The body of a question about a purchase: the author's budget, and below it the same as for a free topic. */
export const PurchasingQuestionBody = (props: Props) => (
  <>
    <Block>
      <FactBox gap={2}>
        <Typography.L14>예산</Typography.L14>
        <Typography.H14 style={factTextStyle}>{props.post.price}</Typography.H14>
      </FactBox>
    </Block>
    <FreeTopicBody {...props} isFreeTopic={false} />
  </>
);
