/*
 * Serves the help page, with fixed questions and answers, a button for a KakaoTalk chat and the
 * operator's contact details. Opening it also resets the chat news of a signed-in member.
 */
import { OPERATOR } from '@/core/config/operator';

import type { Feature } from '../http';
import { findSignedInMember } from '../members';
import { webControls } from '../pages/messages';
import { createWebPageRoute } from '../pages/page';

const QUESTIONS = [
  [
    '견적 상담은 어디에서 확인하나요?',
    '마이페이지의 견적함에서 신청한 상담과 연결된 딜러를 볼 수 있습니다. 회원이 아니라면 비회원 견적함에 신청할 때 쓴 휴대전화 번호와 비밀번호를 입력해 주세요.',
  ],
  [
    '회원 정보를 바꾸고 싶어요',
    '마이페이지 > 설정 > 회원 정보 수정에서 닉네임과 휴대전화 번호, 거주지역을 바꿀 수 있습니다. 로그아웃과 회원탈퇴도 같은 화면에 있습니다.',
  ],
  [
    '아이디나 비밀번호가 기억나지 않아요',
    '로그인 화면의 아이디 찾기나 비밀번호 찾기에서 휴대전화 번호를 인증해 주세요. 임시 비밀번호는 문자로 보내 드립니다.',
  ],
  [
    '포인트가 적립되지 않았어요',
    '마이페이지의 나의 포인트에서 적립 내역을 확인해 주세요. 내역에도 없다면 참여한 이벤트와 날짜를 상담으로 알려 주세요.',
  ],
  [
    '알림이 오지 않아요',
    '휴대전화의 설정에서 카브린의 알림을 허용한 뒤, 앱의 설정 > 알림 설정에서 받고 싶은 알림을 켜 주세요.',
  ],
  [
    '탈퇴한 뒤에 다시 가입할 수 있나요?',
    '탈퇴하고 7일이 지나면 같은 휴대전화 번호로 다시 가입할 수 있습니다. 운영 중인 카페가 있다면 탈퇴하기 전에 먼저 폐쇄해 주세요.',
  ],
] as const;

export const customerService: Feature = [
  createWebPageRoute('customer-service', (request) => {
    // String() turns a missing header into the text 'undefined', so the second argument is a
    // string in either case. A visitor who is not recognised still gets the page.
    const visitor = findSignedInMember(request, String(request.headers['x-user-token-header']));
    // This changes the stored member although the request only reads a page.
    if (visitor) visitor.chatNews = 0;
    return {
      title: '고객센터',
      lead: '궁금한 점을 알려 주세요. 평일 10시부터 17시까지 답해 드립니다.',
      questions: QUESTIONS,
      action: { label: '카카오톡으로 상담하기', message: { target: 'kakaoChat' } },
      footnote: `전화 ${OPERATOR.phone} · 이메일 ${OPERATOR.email}`,
      controls: webControls(request.url.origin),
    };
  }),
];
