import axios from 'axios';

import type { NewApiEnvelope } from '@/core/api/http';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Popup } from '@/ui/overlays/Popup';

type Notice = { title: string; description: string };

/** Returns the title and the text that explain an error of the server to the user. */
function getErrorNotice(error: NewApiEnvelope['error']): Notice {
  /** The keys are error codes of the server. */
  const notices: Record<string, Notice | undefined> = {
    404001: {
      title: '차량 조회 불가 안내',
      description: '입력하신 정보에 해당하는 차량이 없습니다.\n본인 소유의 차량이 맞는지 다시 확인해주세요.',
    },
    404002: {
      title: '시세 조회 불가 안내',
      description:
        '내 차 시세는 시중에 유통되는 중고차 가격 기준으로 산정됩니다. 해당 차량은 중고차 시장에서의 유통 건수가 적어 현재 산정된 시세가 없습니다. (신차, 영업용 차량, 장기렌터카, 슈퍼카 등)',
    },
    404003: {
      title: '차량 조회 불가 안내',
      description: '입력하신 정보에 해당하는 차량이 없습니다.\n회사명과 차량번호를 다시 확인해주세요.',
    },
    404004: { title: '정기점검 안내', description: error?.message ?? '' },
    0: { title: '차량 조회 오류', description: '본인 차량만 조회할 수 있어요' },
  };
  return notices[String(error?.code)] ?? { title: '에러가 발생했어요.', description: '' };
}

/** Ends the loading overlay after a failed lookup, and shows the reason in a popup. */
export function handleMyCarPriceError(failure: unknown): void {
  const reply = axios.isAxiosError<NewApiEnvelope | null>(failure) ? failure.response : undefined;
  const hasSessionExpired = reply?.status === 401;
  if (hasSessionExpired) return LoadingOverlay.close(); // No popup, because the login screen opens.
  LoadingOverlay.update({ status: 'fail' });
  Popup.show({ ...getErrorNotice(reply?.data?.error), leftButtonTitle: '확인' });
}
