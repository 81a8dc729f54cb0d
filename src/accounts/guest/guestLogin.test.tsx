import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { apiClient } from '@/core/api/http';
import { navigateGoBack } from '@/core/navigation/navigation';
import { runService } from '@test/service';
import { rootStack, flush, walk } from '@test/signInApp';

runService();
const post = jest.spyOn(apiClient, 'post');

async function sendLogin(): Promise<void> {
  await walk(['Main'], ['Guest', { screen: 'GuestLogin' }]);
  fireEvent.changeText(screen.getByLabelText('휴대전화 번호를 입력해주세요.'), '01000009001');
  fireEvent.changeText(screen.getByLabelText('비밀번호를 입력해주세요.'), '1234');
  fireEvent.press(screen.getByRole('button', { name: '견적함 보기' }));
}

test('the estimate box takes the place of the login', async () => {
  await sendLogin();
  await waitFor(() => expect(rootStack()).toEqual(['Main', 'User']));
});

test('an answer that comes after the guest has left moves nobody', async () => {
  await sendLogin();
  act(navigateGoBack);
  await act(() => post.mock.results.at(-1)!.value);
  await flush();
  expect(rootStack()).toEqual(['Main']);
});
