/*
 * Shows the identity check page on GET and records the check for the signed-in member on POST.
 * Both use one path, so the method alone decides between them. The answer to the POST carries a
 * message but no data.
 */
import { answerWithHtml, answerWithData, createRoute, type Feature } from '../http';
import { createMemberRoute } from '../members';
import { renderDocument } from '../pages/document';
import { markup } from '../pages/markup';

const PATH = 'auth/certification';

const renderCertificationPage = () =>
  renderDocument(
    { title: '본인확인', styles: ['reset.css', 'page.css', 'certification.css'], script: 'certification.js' },
    markup`<div class="page"><main>
<h1>본인확인</h1>
<p class="lead">가입할 때 인증한 휴대폰으로 본인을 확인합니다.</p>
<ul class="points">
<li>처음 한 번만 확인하면 됩니다</li>
<li>확인한 정보는 차량 소유자 조회에만 쓰입니다</li>
</ul>
</main>
<footer><button id="certify" disabled>본인확인 하기</button><button id="cancel">취소하기</button></footer>
</div>`,
  );

/** The page of the one-time identity check, and the request that this page sends with the member's token. */
export const certification: Feature = [
  createRoute('web', 'GET', PATH, () => answerWithHtml(renderCertificationPage().text)),
  createMemberRoute('web', 'POST', PATH, (member) => {
    // `??=` keeps an earlier value, so a repeated check does not set the number of days back to 0.
    // A member without a value starts at 0.
    member.certifiedDaysAgo ??= 0;
    return answerWithData<null>(null, { message: '본인확인이 완료되었습니다.' });
  }),
];
