/*
 * Places the password form in the account edit layout, below a top border.
 */
import { ResetPasswordForm } from './ResetPasswordForm';
import { UserPageTemplate } from './UserPageTemplate';

export default function ResetPasswordScreen() {
  return (
    <UserPageTemplate isShowBorderTop>
      <ResetPasswordForm />
    </UserPageTemplate>
  );
}
