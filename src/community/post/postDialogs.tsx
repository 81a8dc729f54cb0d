/*
 * Builds the contents of the dialogs from a few private pieces: a text block, either one centred
 * statement or a title with a body, above a bar with one or two buttons. The dialogs keep no state
 * and don't close themselves. Each tap goes straight to a callback from the caller, which has to
 * hide the dialog and do the actual work.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ConfirmButtonBar, ModalBody, ModalTitle, OneButtonBar } from '@/ui/modals/ModalBlocks';
import { useModalTitleId } from '@/ui/modals/ModalLayer';
import { Typography } from '@/ui/text/Typography';

// The dialogs of a post and its comments. Each component is the content of a `CenterModal`.

type Closable = { handleClose: () => void };
type Choice = { handleLeftPress: () => void; handleRightPress: () => void };

/**
 * There is no separate title here, so the statement itself takes the title ID of the modal.
 * `useModalTitleId` is a hook, so it must run in every render of this component.
 */
const CentredText = ({ text }: { text: string }) => (
  <View style={styles.statement}>
    <Typography.P16 nativeID={useModalTitleId()} isBold style={styles.centred}>
      {text}
    </Typography.P16>
  </View>
);

/**
 * `children` is a node and not a string, so that a dialog can style a part of its sentence, as
 * `VsVoteCancelDialog` does with the model.
 */
const TitledText = ({ title, children }: { title: string; children: ReactNode }) => (
  <>
    <ModalTitle title={title} />
    <ModalBody>
      <Typography.P12>{children}</Typography.P12>
    </ModalBody>
  </>
);

/**
 * `leftText` is taken out of the props to give it a default. The handlers and `rightText` pass
 * through `rest` unchanged.
 */
const TwoButtons = ({ leftText = '취소', ...rest }: Choice & { leftText?: string; rightText: string }) => (
  <ConfirmButtonBar {...rest} leftText={leftText} />
);

export const DeletedPostDialog = ({ handleClose }: Closable) => (
  <>
    <CentredText text="삭제 처리된 글입니다." />
    <OneButtonBar text="확인" handlePress={handleClose} />
  </>
);

export const ReportHiddenPostDialog = ({ handleClose }: Closable) => (
  <>
    <CentredText text="신고에 의해 숨김 처리된 글입니다." />
    <OneButtonBar text="확인" handlePress={handleClose} />
  </>
);

/** Opens after a tap on an old car, for which the app has no page. */
export const OldModelYearDialog = ({ handleClose }: Closable) => (
  <>
    <TitledText title="이전 연식 차량">연식이 오래된 차량으로 차량 상세 페이지가 없습니다.</TitledText>
    <OneButtonBar text="확인" handlePress={handleClose} />
  </>
);

/** Says that a test drive review in the old format can't be edited. */
export const RestoredReviewNotice = ({ handleClose }: Closable) => (
  <>
    <TitledText title="수정할 수 없는 글">예전 양식으로 작성된 시승후기는 수정할 수 없습니다.</TitledText>
    <OneButtonBar text="확인" handlePress={handleClose} />
  </>
);

export const ReportConfirm = ({ handleLeftPress, handleRightPress }: Choice) => (
  <>
    <CentredText text="신고하시겠습니까?" />
    <TwoButtons rightText="신고하기" handleLeftPress={handleLeftPress} handleRightPress={handleRightPress} />
  </>
);

/**
 * This only asks. Nothing is blocked here, so the caller must start the block in
 * `handleRightPress`.
 */
export const BlockUserConfirm = ({ handleLeftPress, handleRightPress }: Choice) => (
  <>
    <TitledText title="사용자 차단">차단된 사용자의 글은 커뮤니티에서 숨김처리 됩니다.</TitledText>
    <TwoButtons rightText="차단" handleLeftPress={handleLeftPress} handleRightPress={handleRightPress} />
  </>
);

/** For browsers, where the user can't get notifications about new comments: recommends the app. */
export const InterestPostWebPrompt = ({ handleLeftPress, handleRightPress }: Choice) => (
  <>
    <TitledText title="관심글 등록">카브린 앱을 통해 이 글의 댓글 알림을 받아 볼 수 있습니다.</TitledText>
    <TwoButtons
      leftText="다음에 할래요"
      rightText="카브린 앱 다운받기"
      handleLeftPress={handleLeftPress}
      handleRightPress={handleRightPress}
    />
  </>
);

/**
 * `handleCancel` cancels the edit, not the dialog, so it belongs to the confirming button on the
 * right. The left button only calls `handleClose`.
 */
export const CommentEditCancelConfirm = (props: Closable & { handleCancel: () => void }) => (
  <>
    <CentredText text="변경하신 내용이 삭제됩니다." />
    <TwoButtons rightText="확인" handleLeftPress={props.handleClose} handleRightPress={props.handleCancel} />
  </>
);

/**
 * The left button overrides the default '취소', because the right one already says '취소하기' and both
 * would then seem to cancel something. Only the right button calls `handleVsVoteCancel`.
 */
export const VsVoteCancelDialog = (props: Closable & { model?: string; handleVsVoteCancel: () => void }) => (
  <>
    <TitledText title="VS 투표 취소하기">
      <Typography.P12 color={Colors.primary.red_kavrin}>{props.model}</Typography.P12>의 투표를
      취소하시겠습니까?
    </TitledText>
    <TwoButtons
      leftText="닫기"
      rightText="투표 취소하기"
      handleLeftPress={props.handleClose}
      handleRightPress={props.handleVsVoteCancel}
    />
  </>
);

/**
 * The fixed height gives all centred statements the same box, whatever their length. A text too
 * long for 90 wouldn't make the box grow.
 */
const styles = StyleSheet.create({
  statement: {
    height: 90,
    justifyContent: 'center',
    paddingHorizontal: 16,
    backgroundColor: Colors.base.white,
  },
  centred: { textAlign: 'center' },
});
