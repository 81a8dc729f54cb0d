import type { PushSettingKey } from '@/integrations/notificationSettings/permissionSlice';

type PushSetting = {
  title: string;
  content: string;
  /** True if the user gets these notifications only while the settings of the phone allow them. */
  needsPermission: boolean;
  isMembersOnly: boolean;
};

/** The settings, in the order in which the screen shows them. */
export const PUSH_SETTING_ROWS: Record<PushSettingKey, PushSetting> = {
  all_recv_push: {
    title: '카브린 소식',
    content: '카브린 공지, 광고 푸시 등',
    needsPermission: true,
    isMembersOnly: false,
  },
  recent_car_push: {
    title: '신차 등록',
    content: '매월 실거래가, 신규 출시 차량',
    needsPermission: true,
    isMembersOnly: false,
  },
  comment_push: {
    title: '활동',
    content: '관심글, 댓글, 대댓글 등',
    needsPermission: true,
    isMembersOnly: true,
  },
  favorite_car_push: {
    title: '관심 차량',
    content: '매월 실거래가, 관련 커뮤니티 글 등',
    needsPermission: true,
    isMembersOnly: true,
  },
  sms_recv_agree: {
    title: 'SMS 알림',
    content: '핫딜, 이벤트 안내',
    needsPermission: false,
    isMembersOnly: true,
  },
};

export const PUSH_KEYS = Object.keys(PUSH_SETTING_ROWS) as PushSettingKey[];

/** True for news of the service. Users switch them on and off in the settings of the phone, and not in the app. */
export const isControlledBySystem = (key: PushSettingKey) => key === 'all_recv_push';
