/*
 * Renders the second step of the consultation form, in which applicants say who they are and when
 * they want to buy. Whether there is a member decides its content: a member gets a region and a
 * name filled in from the account, and a guest gets the additional fields for the phone number and
 * the password. The script of the form finds the guest fields and their buttons by their ids.
 */
import { renderChoices, renderFieldset, type Choice } from './choices';
import regionData from '../../data/regions.json';
import type { Member } from '../../members';
import { messageAttribute } from '../car/parts';
import { markup } from '../markup';

/**
 * The values are strings, and `renderChoices` compares strictly: the preselected value has to be
 * '1', as the number 1 would check nothing.
 */
export const BUY_DATES: Choice[] = [
  ['1', '1개월 이내'],
  ['2', '3개월 이내'],
  ['3', '아직 미정'],
];

/**
 * In each row with a button, the button must directly follow its input, because the Enter key
 * clicks the next sibling. The code has no `name`, so it isn't submitted with the form. The 13
 * characters of the phone number leave room for hyphens, as in 010-1234-5678, which the script
 * removes before it requests a code.
 */
const guestFields = markup`
<div class="entry">
  <label for="phone">휴대전화 번호</label>
  <div class="with-button">
    <input id="phone" name="phone" type="tel" inputmode="numeric" autocomplete="tel-national" maxlength="13" placeholder="01012345678">
    <button type="button" id="send-code" class="small">인증번호 받기</button>
  </div>
  <div class="with-button" id="code-row" hidden>
    <input id="code" aria-label="인증번호" inputmode="numeric" autocomplete="one-time-code" maxlength="4" placeholder="인증번호 4자리">
    <button type="button" id="verify-code" class="small">확인</button>
  </div>
  <p id="phone-status" role="status"></p>
</div>
<div class="entry">
  <label for="password">견적함 비밀번호</label>
  <input id="password" name="password" type="password" inputmode="numeric" autocomplete="new-password" maxlength="4" placeholder="숫자 4자리">
  <p>나중에 견적함을 열 때 휴대전화 번호와 함께 입력해요.</p>
</div>`;

const renderAccount = (member: Member | undefined) =>
  member
    ? markup`<span class="text"><b>${member.nickname}</b>님, ${member.phone} 번호로 연락드려요.</span> <button type="button" ${messageAttribute({ target: 'logout' })}>로그아웃</button>`
    : markup`<span class="text">회원이라면 인증 없이 신청할 수 있어요.</span> <button type="button" ${messageAttribute({ target: 'login' })}>로그인</button>`;

/** The fields about the applicant. Guests also verify their phone number and choose a password. */
export const renderApplicantFields = (member: Member | undefined) => markup`
<div class="account">${renderAccount(member)}</div>
${renderFieldset('구매 시기', renderChoices('buy_date', BUY_DATES, '1'))}
<div class="entry">
  <label for="location">지역</label>
  <select id="location" name="location">
    <option value="">지역을 골라 주세요</option>
    ${regionData.cities.map(({ name, fullName }) => markup`<option value="${name}" ${fullName === member?.region && 'selected'}>${fullName}</option>`)}
  </select>
</div>
<div class="entry">
  <label for="name">이름</label>
  <input id="name" name="name" autocomplete="name" maxlength="20" placeholder="이름을 입력해 주세요" value="${member?.name}">
</div>
${!member && guestFields}
<div class="consent">
  <label class="check"><input type="checkbox" name="consent" value="Y"><span class="text">개인정보 수집·이용 및 제3자 제공에 동의합니다 (필수)</span></label>
  <details>
    <summary>자세히 보기</summary>
    <p>이름, 휴대전화 번호, 지역과 상담 조건을 받아, 구매 상담을 위해 매칭된 딜러에게 전달해요. 상담이 끝나고 1년 뒤에 지워요. 동의하지 않으면 상담을 신청할 수 없어요.</p>
  </details>
</div>`;
