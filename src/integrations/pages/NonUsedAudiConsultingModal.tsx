/*
 * Lays the hosted page `/consulting/<carId>` over the current screen. A close request of the
 * modal, the layout's `leave` and the page's `goBack` message all end in `handleClose`.
 */
import { FullScreenModal } from '@/ui/modals/FullScreenModal';

import { getCertifiedCarAddress } from './CertifiedCarPage';
import { openRoute, PartnerPage, showToast } from './PartnerPage';

/**
 * `carId` stays undefined until the first request; the detail screen sets it 300 ms before
 * `isShow`.
 */
type Props = { carId?: number | string; isShow: boolean; handleClose: () => void };

/** The form with which a member asks for a consultation about a certified used car. */
export const NonUsedAudiConsultingModal = ({ carId, isShow, handleClose }: Props) => (
  <FullScreenModal isShow={isShow} accessibilityLabel="인증 중고차 상담" onRequestClose={handleClose}>
    <PartnerPage
      hasOwnHeader
      leave={handleClose}
      url={getCertifiedCarAddress(`/consulting/${carId}`)}
      isForMembers
      title="인증 중고차 상담"
      showsVerticalScrollIndicator={false}
      targets={{ goBack: handleClose, navigation: openRoute, toast: showToast }}
    />
  </FullScreenModal>
);
