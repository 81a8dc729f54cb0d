import type { MainApiEnvelope } from '@/core/api/http';
import type { ServerFlag } from '@/core/api/isYes';
import type { ShareLink } from '@/ui/share/share';

export type ServerTextStyle = { color?: string; size?: number; weight?: number | string };

export type PointBalance = {
  balance: number;
  /** The balance as text, such as "12,300P". */
  description: string;
  style?: { title?: ServerTextStyle; description?: ServerTextStyle };
};

/** The four texts of a row of the history: two on its first line, two on its second. */
export type PointHistoryText = 'title' | 'value' | 'description' | 'subValue';
type RowStyle = Partial<Record<PointHistoryText, ServerTextStyle>>;

export type PointHistoryItem = Record<PointHistoryText, string> & { style?: RowStyle };

export type PointHistoryPage = {
  items: PointHistoryItem[];
  defaultStyle?: RowStyle;
  /** The cursor for the next page. The last page has none. */
  lastId?: number;
};

export type StoreProduct = {
  id: number;
  brand: string;
  /** The short name, for the grid of products. */
  name: string;
  /** The full name, for the confirmation and the receipt. */
  productName: string;
  productPrice: number;
  /** The path of the picture on the image host. */
  productThumbnail: string;
  isSoldOut: ServerFlag;
  remainQuantity?: number;
};

export type PointVariable = { type: 'SIGN_UP' | 'REFERRAL' | 'ROULETTE'; amount: number };

/** The referrer is the member who invites a friend. The referee is this friend. */
export type ReferralSummary = {
  referrer?: { referral_point: number; referral_done_count: number };
  point?: { referrer_point?: number; referee_point?: number };
};

export type ShareLinkReply = MainApiEnvelope<ShareLink>;

export type RefereeLookup = MainApiEnvelope<{
  referrer?: { nickname: string; is_expired_code: ServerFlag };
  point?: { referee_point?: number; sign_up_point?: number; referrer_point?: number };
}>;

export type Attendance = {
  /** The number of days on which the member has played so far. */
  acc_count: number;
  /** Set if the member has used today's free play. */
  is_today_done: ServerFlag;
  /** Set if the next play is on the boost roulette, which has higher prizes. */
  is_boost: ServerFlag;
  /** Set if the daily reminder is on. */
  push_agree: ServerFlag;
};

export type AttendanceStatus = { attendance_info: Attendance; wallet?: { balance: number | null } | null };

export type RoulettePlayResult = MainApiEnvelope<{
  point_info?: { amount?: number; point_mode: string };
  /** `is_first` marks the day's free play. */
  roulette_info?: { is_first: ServerFlag };
}>;

export type RouletteWinner = { created_at: string; nickname: string; point: number; point_mode: string };

export type EventItem = {
  id: number;
  title: string;
  event_round: number;
  thumbnail_url: string;
  /** "DC" (a draw), "REFERRAL", "ATTENDANCE", or the key of an event with a web page. */
  event_key: string;
  event_status: number;
  is_participate: ServerFlag;
  benefit: string;
  /** The label of the row's button. If it is empty, the row has an arrow instead. */
  home_btn_name: string;
};
