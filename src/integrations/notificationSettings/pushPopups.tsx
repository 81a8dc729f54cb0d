import type { ReactNode } from 'react';

import { CenterModal } from '@/ui/modals/CenterModal';
import { ConfirmButtonBar, ModalBody, ModalTitle } from '@/ui/modals/ModalBlocks';
import { Typography } from '@/ui/text/Typography';

/** `handleAccess` is called by the right button. */
type Props = { isShow: boolean; handleClose: () => void; handleAccess: () => void };

type Texts = { title: string; leftText: string; rightText: string; children: ReactNode };

const ConfirmPopup = ({ isShow, handleClose, handleAccess, title, children, ...buttons }: Props & Texts) => (
  <CenterModal isShow={isShow} handleClose={handleClose}>
    <ModalTitle title={title} />
    <ModalBody isBounceable={false}>{children}</ModalBody>
    <ConfirmButtonBar {...buttons} handleLeftPress={handleClose} handleRightPress={handleAccess} />
  </CenterModal>
);

/** Asks the user to allow notifications in the phone's settings. */
export const PushPermissionPopup = (props: Props) => (
  <ConfirmPopup {...props} title="알림 권한 설정" leftText="닫기" rightText="설정하기">
    <Typography.P13>
      {'카브린 알림 수신 동의는 설정메뉴에서 변경 가능합니다.  [설정 > 알림 > 알림 ON/OFF]'}
    </Typography.P13>
  </ConfirmPopup>
);

/** Asks the user whether to switch off the text messages of the service. */
export const SmsOffConfirmPopup = (props: Props) => (
  <ConfirmPopup {...props} title="SMS 알림" leftText="알림 유지" rightText="알림 끄기">
    <Typography.P12>
      알림을 끄면 핫딜, 특가소식 등 모든 할인가 정보를 받지 못합니다. SMS 알림을 유지하시겠습니까?
    </Typography.P12>
  </ConfirmPopup>
);
