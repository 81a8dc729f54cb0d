import type { ComponentProps } from 'react';

import type { PostFormProps } from '@/posts/inputs/FormBottomSpace';
import { MODERATION_HINT } from '@/posts/inputs/TextAreaInput';

import { LinksAndPhotos } from '../body/MixedBody';
import { CarChoiceRow } from '../fields/CarChoiceRow';
import { ChoiceRow } from '../fields/ChoiceRow';
import { StarPointRow } from '../fields/StarPointInput';
import { TextAreaRow, TitleRow } from '../fields/textRows';
import { CenterSelectSheet } from '../sheets/CenterSelectSheet';
import { ProductCategorySheet } from '../sheets/ProductCategorySheet';

const MAX_SHORT_REVIEW_LENGTH = 100;

/** The inputs at the end of all reviews with only one score. */
const ScoreProsConsAndAttachments = () => (
  <>
    <StarPointRow />
    <TextAreaRow field="pros" title="장점" placeholder="좋았던 점은 무엇이었나요?" />
    <TextAreaRow field="cons" title="단점" placeholder="나빴던 점은 무엇이었나요?" />
    <LinksAndPhotos />
  </>
);

export const ProductReviewForm = () => (
  <>
    <TitleRow field="title" title="제목" placeholder="제목을 입력해주세요." />
    <ChoiceRow
      title="카테고리"
      placeholder="카테고리를 선택해주세요."
      btnName="카테고리 선택"
      result="productCategoryData"
      getText={({ productName }) => productName}
      renderPicker={(close) => <ProductCategorySheet handleClose={close} />}
      isHeightAuto
    />
    <TitleRow field="productName" title="제품명" placeholder="제품명을 입력해주세요." />
    <ScoreProsConsAndAttachments />
  </>
);

type CenterReviewProps = Pick<ComponentProps<typeof CenterSelectSheet>, 'result'> & {
  title: string;
  titleHint: string;
  placeholder: string;
  btnName: string;
};

/** The form for the review of a showroom or a service centre. `result` says which of the two. */
const CenterReviewForm = ({ result, titleHint, ...row }: CenterReviewProps) => (
  <>
    <TitleRow field="title" title="제목" placeholder={titleHint} />
    <ChoiceRow
      {...row}
      result={result}
      getText={(center) => center.name}
      renderPicker={(close) => <CenterSelectSheet result={result} handleClose={close} />}
    />
    <ScoreProsConsAndAttachments />
  </>
);

export const ShowroomReviewForm = () => (
  <CenterReviewForm
    result="showroomData"
    titleHint="후기를 남길 전시장을 알려주세요."
    title="전시장"
    placeholder="전시장을 선택해주세요."
    btnName="전시장 선택"
  />
);

export const ServiceCenterReviewForm = () => (
  <CenterReviewForm
    result="serviceCenterData"
    titleHint="후기를 남길 AS센터를 알려주세요."
    title="AS센터"
    placeholder="AS센터를 선택해주세요."
    btnName="AS센터 선택"
  />
);

export const ShortReviewForm = ({ lastInputRef }: PostFormProps) => (
  <>
    <CarChoiceRow placeholder="리뷰 차량을 선택해주세요." />
    <StarPointRow />
    <TextAreaRow
      ref={lastInputRef}
      field="content"
      title="내용"
      placeholder={MODERATION_HINT}
      maxLength={MAX_SHORT_REVIEW_LENGTH}
    />
  </>
);
