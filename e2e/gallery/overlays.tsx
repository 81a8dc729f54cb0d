/*
 * Shows toasts, dialogs, the loading overlay and headers, mostly behind buttons that open them.
 * The calls go to shared objects such as `Toast` and `Popup`, which can be used outside of
 * components, and the matching views display the result. Exhibits that make such calls therefore
 * also render `OverlayViews`. The headers need no overlay and simply appear below each other.
 */
import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';

import { Colors } from '@/core/theme';
import { AnimationClip } from '@/platform/animationClip';
import { CloseIconButton } from '@/ui/buttons/CloseIconButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { DarkHeader } from '@/ui/headers/DarkHeader';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { RowContainer, Skeleton, SkeletonImage, VoidSpace } from '@/ui/layout/Placeholders';
import { ModalLayer } from '@/ui/modals/ModalLayer';
import { loadingClips } from '@/ui/overlays/loadingClips';
import { LoadingOverlay, LoadingOverlayView } from '@/ui/overlays/LoadingOverlay';
import { Popup, PopupView } from '@/ui/overlays/Popup';
import { Toast, ToastView } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import type { Exhibit } from './exhibit';

const LONG_TEXT =
  '선택하신 트림의 가격이 제조사 사정으로 변경되었습니다. 변경된 가격으로 견적을 다시 받으시면 담당 딜러가 확인 후 연락드립니다.';

/** A row of buttons. The keys of `actions` are their names. */
function Buttons({ actions }: { actions: Record<string, () => void> }) {
  // The name is the text of the button and its React key. As names are keys of an object, they
  // can't repeat within a row.
  return (
    <View style={styles.buttons}>
      {Object.entries(actions).map(([name, action]) => (
        <FullWidthButton key={name} text={name} onPress={action} />
      ))}
    </View>
  );
}

/** The components that show notices, dialogs and the loading overlay. In the app, they are above all screens. */
function OverlayViews() {
  return (
    <>
      <ToastView />
      <PopupView />
      <LoadingOverlayView />
    </>
  );
}

/**
 * One button for each look of a toast, and a text input to try toasts together with the keyboard
 * focus.
 */
function Toasts() {
  return (
    <View style={styles.screen}>
      <Buttons
        actions={{
          // Without a second argument, the toast has its default look. The other buttons name
          // theirs.
          안내: () => Toast.show('관심 차량에 저장했습니다.'),
          확인: () => Toast.show('댓글이 등록되었습니다.', 'check'),
          // The `\n` forces a second line, so this also shows a toast with several lines.
          주의: () =>
            Toast.show(
              '현재 시스템 오류가 발생해 문제를 해결 중입니다.\n앱을 재설치하거나, 잠시 후 다시 확인해주세요.',
              'caution',
            ),
          포인트: () => Toast.show('출석 포인트 100P가 적립되었습니다.', 'point'),
          '아이콘 없이': () => Toast.show(LONG_TEXT, 'none'),
        }}
      />
      <TextInput aria-label="입력" style={styles.input} />
      <OverlayViews />
    </View>
  );
}

/**
 * Covers dialogs with one, two and no buttons, long texts, a dialog that changes while it is open,
 * and a button whose handler fails. The text below the buttons tells which callback ran.
 */
function Popups() {
  const [pressed, setPressed] = useState('');
  return (
    <View style={styles.screen}>
      <Buttons
        actions={{
          '버튼 하나': () => Popup.show({ title: '견적 신청이 완료되었습니다', leftButtonTitle: '확인' }),
          '버튼 둘': () =>
            Popup.show({
              title: '댓글을 삭제하시겠습니까?',
              description: '삭제한 댓글은 되돌릴 수 없습니다.',
              leftButtonTitle: '취소',
              rightButtonTitle: '삭제',
              // This and the callback for closing write to the same state. Only the later one
              // stays visible, so the text also shows in which order they ran.
              rightButtonPressed: () => setPressed('삭제'),
              callbackWithPopupClose: () => setPressed('닫힘'),
            }),
          '긴 글': () =>
            Popup.show({
              title: '가격이 변경된 차량이 포함되어 있어 다시 확인이 필요합니다',
              description: LONG_TEXT,
              leftButtonTitle: '나중에 하기',
              rightButtonTitle: '견적 다시 받기',
            }),
          '이어지는 창': () =>
            Popup.show({
              title: '첫 번째',
              rightButtonTitle: '다음',
              // Changes the dialog from within the handler of its own button. It must still be
              // open afterwards with the second text, so closing on a press must not undo this
              // update.
              rightButtonPressed: () => Popup.update({ description: '두 번째', leftButtonTitle: '확인' }),
            }),
          '버튼 없이': () => Popup.show({ description: '바깥을 누르면 닫힙니다.' }),
          '오류 나는 버튼': () =>
            Popup.show({
              title: '오류',
              rightButtonTitle: '실행',
              // Throws on purpose, to show what becomes of the dialog when a handler fails.
              rightButtonPressed: () => {
                throw new Error('broken');
              },
            }),
        }}
      />
      <Typography.P14>{pressed}</Typography.P14>
      <OverlayViews />
    </View>
  );
}

/** Opens dialogs and notices while a sheet is open. They must appear above the sheet. */
function OverlaysAboveSheet() {
  // Only the sheet has its state here. The toast and the dialog opened from it don't change this,
  // so the sheet stays open below them.
  const [isShow, setIsShow] = useState(false);
  const close = () => setIsShow(false);
  return (
    <View style={styles.screen}>
      <Buttons actions={{ '시트 열기': () => setIsShow(true) }} />
      <ModalLayer isShow={isShow} accessibilityLabel="시트" onBackdropPress={close}>
        <View style={styles.sheet}>
          <Buttons
            actions={{
              // These buttons are inside the sheet, so a press always happens while it is open.
              저장: () => Toast.show('저장했습니다.'),
              삭제: () => Popup.show({ title: '삭제하시겠습니까?', leftButtonTitle: '취소' }),
            }}
          />
        </View>
      </ModalLayer>
      <OverlayViews />
    </View>
  );
}

/**
 * The first button only shows the overlay, and nothing here ends it. The other two end it with
 * success or failure after a short wait.
 */
function Loading() {
  // Returns the handler instead of running it: `end('success')` is called during the render, but
  // the overlay appears only on a press.
  const end = (status: 'success' | 'fail') => () => {
    LoadingOverlay.show();
    // The wait of 600 milliseconds makes the loading state visible before the result replaces it.
    // The overlay has to be shown first, as this only updates its status.
    setTimeout(() => LoadingOverlay.update({ status }), 600);
  };
  return (
    <View style={styles.screen}>
      <Buttons actions={{ 로딩: LoadingOverlay.show, 성공: end('success'), 실패: end('fail') }} />
      <OverlayViews />
    </View>
  );
}

/**
 * Puts headers, buttons and placeholders below each other. The first title is percent-encoded, as
 * it would be in an address, and two others are long enough to reach the buttons beside them. The
 * loading clips come from `loadingClips`, so a new clip appears here by itself.
 */
function Headers() {
  // The number of the close button pressed last: 3 or 4, as given by `idx`. Until then it is
  // undefined, which React renders as nothing.
  const [closed, setClosed] = useState<number>();
  return (
    <View style={styles.headers}>
      <ScreenHeader title="%EC%84%A4%EC%A0%95" isBorderBottom />
      <ScreenHeader
        title="아주 긴 제목이 들어와도 좌우 버튼과 겹치지 않아야 합니다"
        isClose
        rightButtonText="등록"
      />
      <ScreenHeader
        title="공유하고 글도 쓸 수 있는 화면의 아주 긴 제목입니다"
        rightButtonShare
        rightButtonWrite
      />
      <ScreenHeader title="견적 비교" rightButtonText="전체" rightButtonIcon />
      <DarkHeader title="이미지" isSave />
      <FullWidthButton text="견적 신청하기" />
      <FullWidthButton text="견적 신청하기" disabled height={50} />
      <RowContainer>
        <CloseIconButton idx={3} handleClick={setClosed} />
        <CloseIconButton
          width="16px"
          height="16px"
          color={Colors.primary.red_kavrin}
          idx={4}
          handleClick={setClosed}
        />
        <EventButton>
          <Typography.L14>닫은 번호 {closed}</Typography.L14>
        </EventButton>
      </RowContainer>
      <RowContainer>
        <Skeleton width={120} height={80} />
        <VoidSpace width={12} />
        <SkeletonImage width={160} height={90} />
      </RowContainer>
      <RowContainer>
        {Object.entries(loadingClips).map(([name, clip]) => (
          <AnimationClip key={name} clip={clip} width={100} loop autoPlay />
        ))}
      </RowContainer>
    </View>
  );
}

/**
 * These components take no props, so they serve as `render` directly. Their state lasts as long as
 * the gallery shows them.
 */
export const overlays: Exhibit[] = [
  { name: 'toasts', render: Toasts },
  { name: 'popups', render: Popups },
  { name: 'overlays-over-sheet', render: OverlaysAboveSheet },
  { name: 'loading', render: Loading },
  { name: 'headers', render: Headers },
];

/**
 * The components above use this constant before its definition. That works because they read it
 * when they render, after the whole module has run.
 */
const styles = StyleSheet.create({
  screen: { padding: 20, gap: 12 },
  headers: { gap: 12, backgroundColor: Colors.base.grey150 },
  sheet: { height: 400, padding: 20, backgroundColor: Colors.base.white },
  buttons: { gap: 12 },
  input: { height: 42, borderWidth: 1, borderColor: Colors.base.grey300 },
});
