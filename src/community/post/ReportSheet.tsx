import { Colors } from '@/core/theme';
import { getRemoteBooleanValue } from '@/integrations/firebase/firebaseService';
import { ActionSheet } from '@/ui/modals/ActionSheet';
import { CenterModal } from '@/ui/modals/CenterModal';

import { BlockUserConfirm, ReportConfirm } from './postDialogs';
import { useFollowUp } from './useDialogAfterSheet';

export const REPORTED = '신고 되었습니다.';

/** What a reader can do about the writer. Both block them: no server takes the report of a user. */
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
  /** The row that reports the post or the comment itself. */
  contentLabel: string;
  /** Paints the rows red where users can be blocked. */
  isAlarming?: boolean;
  handleClose: () => void;
  /** Asks in place of the usual confirmation before the content is reported. */
  askForContent?: () => void;
  onReportContent: () => void;
  onBlockUser: (kind: BlockKind) => void;
};

/** The menu of what another member wrote, with its confirmations. */
export function ReportSheet(props: Props) {
  'use no memo'; // The remote flag is no state of React's: it must be read at every render.
  const { isShow, contentLabel, isAlarming, handleClose, askForContent, onReportContent, onBlockUser } =
    props;
  const { shown, choose, showChosen, close } = useFollowUp<'content' | 'ownQuestion' | BlockKind>(
    handleClose,
  );
  const canBlock = getRemoteBooleanValue('block_user_feature');
  const color = isAlarming && canBlock ? Colors.primary.red_kavrin : undefined;
  /** What concerns the writer is offered only where users can be blocked. */
  const kinds = canBlock ? KINDS : [];
  const rows = [
    { label: contentLabel, color, onPress: () => choose(askForContent ? 'ownQuestion' : 'content') },
    ...kinds.map((kind) => ({ label: USER_REPORTS[kind].label, color, onPress: () => choose(kind) })),
  ];

  const userReport = KINDS.find((kind) => kind === shown);

  function confirm(): void {
    close();
    if (userReport) onBlockUser(userReport);
    else onReportContent();
  }

  const Confirm = userReport ? USER_REPORTS[userReport].Confirm : ReportConfirm;
  return (
    <>
      <ActionSheet
        isShow={isShow}
        itemList={rows}
        handleClose={handleClose}
        handleNextModalShow={() => showChosen() === 'ownQuestion' && askForContent?.()}
      />
      <CenterModal isShow={!!shown && shown !== 'ownQuestion'} handleClose={close}>
        <Confirm handleLeftPress={close} handleRightPress={confirm} />
      </CenterModal>
    </>
  );
}
