import { Colors } from '@/core/theme';
import { getRemoteBooleanValue } from '@/integrations/firebase/firebaseService';
import { ActionSheet } from '@/ui/modals/ActionSheet';
import { CenterModal } from '@/ui/modals/CenterModal';

import { BlockUserConfirm, ReportConfirm } from './postDialogs';
import { useDialogAfterSheet } from './useDialogAfterSheet';

export const REPORTED = '신고 되었습니다.';

/**
 * What the user can do against the author of a post or comment. The server has no request to report a user, so
 * `report` does the same as `block`, but with other texts.
 */
export const USER_REPORTS = {
  report: {
    label: '사용자 신고',
    Confirm: ReportConfirm,
    done: '신고되었습니다.',
    refusal: '본인은 신고할 수 없습니다.',
  },
  block: {
    label: '사용자 차단',
    Confirm: BlockUserConfirm,
    done: '차단이 완료되었습니다.',
    refusal: '본인은 차단할 수 없습니다.',
  },
};

export type BlockKind = keyof typeof USER_REPORTS;

const KINDS = Object.keys(USER_REPORTS) as BlockKind[];

type Props = {
  isShow: boolean;
  /** The text of the row that reports the post or the comment itself. */
  contentLabel: string;
  /** Makes the rows red, but only if the app lets users block each other. */
  hasRedRows?: boolean;
  handleClose: () => void;
  /** Opens the caller's own dialog, which replaces the usual question before a report of the post or comment. */
  openContentReportDialog?: () => void;
  onReportContent: () => void;
  onBlockUser: (kind: BlockKind) => void;
};

/** The menu of another member's post or comment, and the dialogs that its rows open. */
export function ReportSheet(props: Props) {
  'use no memo'; // `getRemoteBooleanValue` can return another value at the next render, so it must not be cached.
  const {
    isShow,
    contentLabel,
    hasRedRows,
    handleClose,
    openContentReportDialog,
    onReportContent,
    onBlockUser,
  } = props;
  // The dialogs that the rows open:
  // - 'content' asks whether to report the post or comment.
  // - 'ownQuestion' is the caller's dialog for the same question. `openContentReportDialog` opens it.
  // - A `BlockKind` asks whether to report or block the author.
  const { shownDialog, closeSheetAndOpen, openChosenDialog, closeDialog } = useDialogAfterSheet<
    'content' | 'ownQuestion' | BlockKind
  >(handleClose);
  const canBlockUsers = getRemoteBooleanValue('block_user_feature');
  const color = hasRedRows && canBlockUsers ? Colors.primary.red_kavrin : undefined;
  const kinds = canBlockUsers ? KINDS : [];
  const rows = [
    {
      label: contentLabel,
      color,
      onPress: () => closeSheetAndOpen(openContentReportDialog ? 'ownQuestion' : 'content'),
    },
    ...kinds.map((kind) => ({
      label: USER_REPORTS[kind].label,
      color,
      onPress: () => closeSheetAndOpen(kind),
    })),
  ];

  function handleSheetClosed(): void {
    const dialog = openChosenDialog();
    if (dialog === 'ownQuestion') openContentReportDialog?.();
  }

  /** Set if the open dialog is about the author. */
  const authorReport = KINDS.find((kind) => kind === shownDialog);

  function confirmReport(): void {
    closeDialog();
    if (authorReport) onBlockUser(authorReport);
    else onReportContent();
  }

  const Confirm = authorReport ? USER_REPORTS[authorReport].Confirm : ReportConfirm;
  return (
    <>
      <ActionSheet
        isShow={isShow}
        itemList={rows}
        handleClose={handleClose}
        handleNextModalShow={handleSheetClosed}
      />
      <CenterModal isShow={!!shownDialog && shownDialog !== 'ownQuestion'} handleClose={closeDialog}>
        <Confirm handleLeftPress={closeDialog} handleRightPress={confirmReport} />
      </CenterModal>
    </>
  );
}
