/*
 * Exhibits for modals, tabs, page bars and the button that scrolls to the top. The shared parts
 * are mostly controlled from outside, so small components here hold the state that a real screen
 * would hold: whether a modal is open, the current tab, the current page. `ModalWithOpener` hands
 * that state to its child as a function argument, and the child decides which modal to show with
 * it. `ConfirmationSheet` differs, because its sheet is opened through a ref.
 */
import { useRef, useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { EventButton } from '@/ui/buttons/EventButton';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { ActionSheet } from '@/ui/modals/ActionSheet';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { BottomSheet, type BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { CenterModal } from '@/ui/modals/CenterModal';
import { DeleteConfirm, ModalBody, ModalTitle, OneButtonBar, TwoButtonBar } from '@/ui/modals/ModalBlocks';
import { SelectListItem, SelectSheetHeader } from '@/ui/modals/selectSheetParts';
import { VersionPickerSheet } from '@/ui/modals/VersionPickerSheet';
import { ScrollToTopScrollView } from '@/ui/scroll/ScrollToTopScrollView';
import { PlainTopTabView, TopTabView } from '@/ui/tabs/TopTabView';
import { Typography } from '@/ui/text/Typography';

import type { Exhibit } from './exhibit';

/**
 * Twenty copies of the sentence make a text long enough to need scrolling.
 */
const LONG_TEXT =
  '차량 인도 전까지 계약 조건이 바뀔 수 있으며, 제조사의 사정에 따라 옵션과 출고 시기가 달라질 수 있습니다. '.repeat(
    20,
  );

type ModalState = { isShow: boolean; close: () => void };

/** A button that opens a modal. */
function ModalWithOpener({ name, children }: { name: string; children: (modal: ModalState) => ReactNode }) {
  // Each opener has its own state, so opening one modal leaves the others closed.
  const [isShow, setIsShow] = useState(false);
  return (
    <View style={{ margin: 8 }}>
      <FullWidthButton text={name} onPress={() => setIsShow(true)} />
      {children({ isShow, close: () => setIsShow(false) })}
    </View>
  );
}

/**
 * The menu of a post. If the user chooses to delete the post, a dialog asks for confirmation after the menu has closed.
 */
function ActionMenu({ isShow, close }: ModalState) {
  // Two flags are needed, because the wish to delete arises while the menu is still open, and the
  // dialog may only appear once it has closed.
  const [isAsking, setIsAsking] = useState(false);
  const [wantsToDelete, setWantsToDelete] = useState(false);
  // Only notes the wish and closes the menu. `askForConfirmation` does the rest.
  const chooseDeletion = () => {
    setWantsToDelete(true);
    close();
  };
  // Runs after the menu has closed, for whatever reason. If the user chose something else,
  // `wantsToDelete` is false and no dialog opens. It reads the flag of the render that created it,
  // so it must not run before the render that `chooseDeletion` causes.
  const askForConfirmation = () => {
    setIsAsking(wantsToDelete);
    // Without this reset, the next closing of the menu would ask again, even if the user had not
    // chosen to delete.
    setWantsToDelete(false);
  };
  return (
    <>
      <ActionSheet
        isShow={isShow}
        handleClose={close}
        handleNextModalShow={askForConfirmation}
        itemList={[
          { label: '수정하기', onPress: () => undefined },
          { label: '이 글을 쓴 사람의 다른 글을 앞으로 모두 보지 않기로 합니다', onPress: close },
          { label: '삭제하기', color: '#ef3333', onPress: chooseDeletion },
        ]}
      />
      <CenterModal isShow={isAsking} handleClose={() => setIsAsking(false)}>
        <DeleteConfirm
          handleLeftPress={() => setIsAsking(false)}
          handleRightPress={() => setIsAsking(false)}
        />
      </CenterModal>
    </>
  );
}

function VersionPicker({ isShow, close }: ModalState) {
  // Has the same text as the second entry of the list, so the selection starts in the middle and
  // not at the top.
  const [version, setVersion] = useState('2023년 5월 1일 시행');
  return (
    <VersionPickerSheet
      headerTitle="이용약관 버전"
      versionList={['2024년 1월 1일 시행', '2023년 5월 1일 시행', '2021년 9월 15일 시행']}
      isSelectedVersion={version}
      isShow={isShow}
      handleModalClose={close}
      handleVersionItemPress={setVersion}
    />
  );
}

function ConfirmationSheet() {
  // The sheet keeps its own open state; this component can only ask it to open.
  const sheet = useRef<BottomSheetHandle>(null);
  return (
    <View style={{ margin: 8 }}>
      <FullWidthButton text="시트" onPress={() => sheet.current?.open()} />
      <BottomSheet
        ref={sheet}
        title="포인트를 사용하시겠습니까?"
        contents={() => <Typography.P14>구매한 상품은 환불할 수 없습니다.</Typography.P14>}
        leftButtonText="취소"
        rightButtonText="사용하기"
      />
    </View>
  );
}

/**
 * The title doubles as the key, so no two tabs of a list may have the same title.
 */
const TABS = ['국산', '수입', '전기차'].map((title) => ({ key: title, title }));
/**
 * Seven tabs in all, for the variant that scrolls its tab bar.
 */
const MANY_TABS = [
  ...TABS,
  ...['소형 SUV', '중형 SUV', '대형 SUV', '픽업트럭'].map((title) => ({ key: title, title })),
];

/**
 * Shows one of three styles of the tab view. `kind` picks exactly one of the branches below, and
 * the index and the scenes are the same for all of them.
 */
function Tabs({ kind }: { kind: 'plain' | 'small' | 'search' }) {
  const [currentIndex, onIndexChange] = useState(0);
  const shared = {
    currentIndex,
    onIndexChange,
    // The scene repeats the title of its route, which shows whether the content matches the
    // selected tab.
    renderScene: ({ route }: { route: { title: string } }) => (
      <EventButton style={{ margin: 20 }}>
        <Typography.P14>{route.title} 차량</Typography.P14>
      </EventButton>
    ),
  };
  // The fixed height gives the tab view a bounded space within a page that grows with its content.
  return (
    <View style={{ height: 140 }}>
      {kind === 'plain' && <PlainTopTabView {...shared} routes={TABS} isBlueIndicator />}
      {kind === 'small' && <PlainTopTabView {...shared} routes={TABS} fontSize="small" isPadding />}
      {kind === 'search' && <TopTabView {...shared} routes={MANY_TABS} scrollable isSearch isBoldInFocus />}
    </View>
  );
}

/**
 * `start` counts only at the first render. After that, the page bar moves the page itself through
 * `setPage`.
 */
function Pages({ totalItem, start = 1 }: { totalItem: number; start?: number }) {
  const [page, setPage] = useState(start);
  return <PageNavigator totalItem={totalItem} currentPage={page} movePagination={setPage} />;
}

export const sheets: Exhibit[] = [
  {
    name: 'modals',
    // The modals differ in what they stress: the notice has a text that must scroll, the one with
    // two buttons a short text that does not bounce. In the list of brands, the second row is
    // selected and the third disabled, so three kinds of rows appear together.
    render: () => (
      <>
        <ModalWithOpener name="메뉴">{(modal) => <ActionMenu {...modal} />}</ModalWithOpener>
        <ModalWithOpener name="안내">
          {({ isShow, close }) => (
            <CenterModal isShow={isShow} handleClose={close}>
              <ModalTitle title="출고 안내" />
              <ModalBody>
                <Typography.P14>{LONG_TEXT}</Typography.P14>
              </ModalBody>
              <OneButtonBar text="확인" handlePress={close} />
            </CenterModal>
          )}
        </ModalWithOpener>
        <ModalWithOpener name="두 단추">
          {({ isShow, close }) => (
            <CenterModal isShow={isShow} handleClose={close}>
              <ModalTitle title="작성을 그만두시겠습니까?" />
              <ModalBody isBounceable={false}>
                <Typography.P14>지금까지 쓴 내용은 저장되지 않습니다.</Typography.P14>
              </ModalBody>
              <TwoButtonBar
                leftText="계속 쓰기"
                rightText="그만두기"
                handleLeftPress={close}
                handleRightPress={close}
              />
            </CenterModal>
          )}
        </ModalWithOpener>
        <ModalWithOpener name="선택">
          {({ isShow, close }) => (
            <BottomPopup isShow={isShow} handleClose={close}>
              <SelectSheetHeader isBackBtn title="차량 선택" handleClose={close} />
              {['현대', '기아', '제네시스'].map((brand, index) => (
                <SelectListItem
                  key={brand}
                  isSelected={index === 1}
                  isDisabled={index === 2}
                  handleListClick={close}
                >
                  <Typography.P14>{brand}</Typography.P14>
                </SelectListItem>
              ))}
            </BottomPopup>
          )}
        </ModalWithOpener>
        <ModalWithOpener name="버전">{(modal) => <VersionPicker {...modal} />}</ModalWithOpener>
        <ConfirmationSheet />
      </>
    ),
  },
  {
    name: 'tabs',
    // Each `Tabs` has its own index, so switching one bar does not move the others.
    render: () => (
      <>
        <Tabs kind="plain" />
        <SectionDivider />
        <Tabs kind="small" />
        <SectionDivider />
        <Tabs kind="search" />
      </>
    ),
  },
  {
    name: 'page bars',
    // A few items, and two larger totals that start at a page further on.
    render: () => (
      <>
        <Pages totalItem={30} />
        <Pages totalItem={301} start={7} />
        <Pages totalItem={9_999} start={333} />
      </>
    ),
  },
  {
    name: 'to top',
    // Without the fixed height, the view would grow with the text, and nothing would be left to
    // scroll.
    render: () => (
      <View style={{ height: 500, overflow: 'hidden' }}>
        <ScrollToTopScrollView>
          <Typography.P14>{LONG_TEXT}</Typography.P14>
          <Typography.P14>{LONG_TEXT}</Typography.P14>
        </ScrollToTopScrollView>
      </View>
    ),
  },
];
