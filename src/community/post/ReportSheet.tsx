import { Colors } from '@/core/theme';
import { getRemoteBooleanValue } from '@/integrations/firebase/firebaseService';
import { ActionSheet } from '@/ui/modals/ActionSheet';
import { CenterModal } from '@/ui/modals/CenterModal';

import { BlockUserConfirm, ReportConfirm } from './postDialogs';
import { useFollowUp } from './useFollowUp';

export type BlockKind = 'report' | 'block';

export const REPORTED = '신고 되었습니다.';
export const USER_BLOCKED: Record<BlockKind, string> = {
  report: '신고되었습니다.',
  block: '차단이 완료되었습니다.',
};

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
  const rows = [
    { label: contentLabel, color, onPress: () => choose(askForContent ? 'ownQuestion' : 'content') },
    { label: '사용자 신고', color, onPress: () => choose('report') },
    { label: '사용자 차단', color, onPress: () => choose('block') },
  ];

  function confirm(): void {
    close();
    if (shown === 'report' || shown === 'block') onBlockUser(shown);
    else onReportContent();
  }

  const Confirm = shown === 'block' ? BlockUserConfirm : ReportConfirm;
  return (
    <>
      <ActionSheet
        isShow={isShow}
        itemList={canBlock ? rows : rows.slice(0, 1)}
        handleClose={handleClose}
        handleNextModalShow={() => showChosen() === 'ownQuestion' && askForContent?.()}
      />
      <CenterModal isShow={!!shown && shown !== 'ownQuestion'} handleClose={close}>
        <Confirm handleLeftPress={close} handleRightPress={confirm} />
      </CenterModal>
    </>
  );
}
