/*
 * Draws the top row of the search, in which the text field is controlled: the text lives in the
 * caller, arrives as `keyword` and goes back through `onChange` on each edit. Nothing typed is
 * stored here, so the field shows an edit only after the caller has rendered again with the new
 * value. A ref to the input is kept just to move the focus.
 */
import { useRef } from 'react';
import { StyleSheet, TextInput, View, type TextInputInstance } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors, makeFontStyle } from '@/core/theme';
import { useGoBackOrHome } from '@/integrations/pages/useGoBackOrHome';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';

import { useHasBrandLanding } from '../useHasBrandLanding';
import { reportKeywordClick } from './reportKeywordClick';

type Props = { keyword: string; autoFocus: boolean; onChange: (keyword: string) => void };

/** The text field for the keyword. The back arrow is only shown if the search has been opened from another screen. */
export function KeywordSearchHeader({ keyword, autoFocus, onChange }: Props) {
  const { from } = useRouteParams();
  // Either condition is enough for the arrow. The hook must stay on the left of `||`: on the right
  // it would be skipped while `from` is 'home', and React needs the same hooks to run on each
  // render.
  const hasBackArrow = useHasBrandLanding() || from === 'home';
  const leave = useGoBackOrHome();
  const input = useRef<TextInputInstance>(null);

  function goBack(): void {
    reportKeywordClick('뒤로 가기', from);
    // If no screen is open below, the home opens with this value as its parameter `from`.
    leave('car_detail');
  }

  // Emptying goes through the caller too. After `onChange('')` the next render has `keyword ===
  // ''`, which also removes the button that was just pressed. The input is therefore focused by
  // hand, so that the user can type a new word at once.
  function clearKeyword(): void {
    onChange('');
    input.current?.focus();
  }

  return (
    <View style={styles.header}>
      {hasBackArrow && (
        <BackButton hitSlop={hitSlop10} onPress={goBack}>
          <Icon name="ico_arrow" />
        </BackButton>
      )}
      <View style={styles.field}>
        <TextInput
          ref={input}
          aria-label="모델 검색"
          placeholder="찾고있는 모델이 있나요?"
          placeholderTextColor={Colors.base.grey400}
          allowFontScaling={false}
          autoFocus={autoFocus}
          autoCapitalize="none"
          autoComplete="off"
          autoCorrect={false}
          enterKeyHint="search"
          value={keyword}
          style={styles.input}
          onChangeText={onChange}
        />
        {keyword !== '' && (
          <EventButton aria-label="검색어 지우기" hitSlop={hitSlop10} onPress={clearKeyword}>
            <Icon name="clear" />
          </EventButton>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { height: 60, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 10 },
  field: {
    flex: 1,
    height: 42,
    paddingRight: 10,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 8,
    backgroundColor: Colors.base.grey100,
  },
  input: {
    ...makeFontStyle('medium', 16),
    flex: 1,
    minWidth: 0,
    height: '100%',
    paddingHorizontal: 12,
    paddingVertical: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
