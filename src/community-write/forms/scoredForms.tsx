import type { ComponentProps } from 'react';

import { MODERATION_HINT } from '@/posts/inputs/TextAreaInput';

import { Attachments } from '../body/MixedBody';
import { CarRow } from '../fields/CarRow';
import { ChoiceRow } from '../fields/ChoiceRow';
import { StarPointRow } from '../fields/StarPointInput';
import { TextAreaRow, TitleRow } from '../fields/textRows';
import { CenterSelectSheet } from '../sheets/CenterSelectSheet';
import { ProductCategorySheet } from '../sheets/ProductCategorySheet';

const SHORT_REVIEW_LENGTH = 100;

const Verdict = () => (
  <>
    <StarPointRow />
    <TextAreaRow field="pros" title="장점" placeholder="좋았던 점은 무엇이었나요?" />
    <TextAreaRow field="cons" title="단점" placeholder="나빴던 점은 무엇이었나요?" />
    <Attachments />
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
      describe={({ productName }) => productName}
      renderPicker={(close) => <ProductCategorySheet handleClose={close} />}
      isHeightAuto
    />
    <TitleRow field="productName" title="제품명" placeholder="제품명을 입력해주세요." />
    <Verdict />
  </>
);

type CenterReviewProps = Pick<ComponentProps<typeof CenterSelectSheet>, 'result'> & {
  name: string;
  /** The name with its particle. */
  object: string;
};

const CenterReviewForm = ({ result, name, object }: CenterReviewProps) => (
  <>
    <TitleRow field="title" title="제목" placeholder={`후기를 남길 ${object} 알려주세요.`} />
    <ChoiceRow
      title={name}
      placeholder={`${object} 선택해주세요.`}
      btnName={`${name} 선택`}
      result={result}
      describe={(center) => center.name}
      renderPicker={(close) => <CenterSelectSheet result={result} handleClose={close} />}
    />
    <Verdict />
  </>
);

export const ShowroomReviewForm = () => (
  <CenterReviewForm result="showroomData" name="전시장" object="전시장을" />
);

export const ServiceCenterReviewForm = () => (
  <CenterReviewForm result="serviceCenterData" name="AS센터" object="AS센터를" />
);

export const ShortReviewForm = () => (
  <>
    <CarRow placeholder="리뷰 차량을 선택해주세요." />
    <StarPointRow />
    <TextAreaRow field="content" title="내용" placeholder={MODERATION_HINT} maxLength={SHORT_REVIEW_LENGTH} />
  </>
);
