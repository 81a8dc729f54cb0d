/*
 * Lists links to the consent texts and opens the pressed one in a sheet. One map holds the link,
 * the title and the text component of each consent, and both the list and the sheet read from it.
 * A press stores the type and opens the sheet, and closing it resets just the open flag.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop5 } from '@/ui/buttons/hitSlop';
import { Typography } from '@/ui/text/Typography';

import { HyundaiCapitalConsentText, PrivacyConsentText, ThirdPartyConsentText } from './consentTexts';
import { FormSheet } from '../sheet/FormSheet';

const CONSENTS = {
  privacy: { link: '개인정보 수집 이용 동의', title: '개인정보의 수집·이용 동의', Text: PrivacyConsentText },
  thirdSubmit: {
    link: '개인정보 제 3자 제공 동의',
    title: '개인정보 제 3자 제공 동의',
    Text: ThirdPartyConsentText,
  },
  hyundai: {
    link: '개인정보 필수 동의 (현대캐피탈 주식회사)',
    title: '개인정보 필수 동의 (현대캐피탈 주식회사)',
    Text: HyundaiCapitalConsentText,
  },
};

type ConsentType = keyof typeof CONSENTS;

/**
 * `Object.keys` returns plain strings, hence the cast. It keeps the order of the map, which is
 * therefore the order of the links.
 */
const CONSENT_TYPES = Object.keys(CONSENTS) as ConsentType[];

/** The content of the popup that asks for the consents: a link to the text of each consent. */
export function MyCarPriceConsentLinks() {
  // The type is kept apart from the open flag, so the sheet still has a title and a text while it
  // is closed. The initial value is not visible until a link is pressed, which replaces it.
  const [openedType, setOpenedType] = useState<ConsentType>('privacy');
  const [isOpen, setIsOpen] = useState(false);

  function openConsent(type: ConsentType): void {
    setOpenedType(type);
    setIsOpen(true);
  }

  return (
    <>
      <View style={styles.links}>
        {CONSENT_TYPES.map((consentType) => (
          <EventButton key={consentType} hitSlop={hitSlop5} onPress={() => openConsent(consentType)}>
            <Typography.L13 isUnderline color={Colors.base.grey800}>
              {CONSENTS[consentType].link}
            </Typography.L13>
          </EventButton>
        ))}
      </View>
      <MyCarPriceConsentSheet type={openedType} isShow={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}

type SheetProps = { type: ConsentType; isShow: boolean; onClose: () => void };

/** Shows the text of one consent on a page that covers the popup. */
function MyCarPriceConsentSheet({ type, ...sheet }: SheetProps) {
  // `Text` needs its capital letter, because JSX treats a lower-case tag as a built-in element and
  // not as a variable.
  const { title, Text } = CONSENTS[type];
  return (
    <FormSheet {...sheet} title={title}>
      <ScrollView contentContainerStyle={styles.text}>
        <Text />
      </ScrollView>
    </FormSheet>
  );
}

/**
 * `flexGrow` stretches a short text to the height of the sheet. The form code in `consentTexts`
 * relies on this to sit at the bottom.
 */
const styles = StyleSheet.create({
  links: { gap: 14, paddingTop: 10, paddingBottom: 26 },
  text: { flexGrow: 1, gap: 16, paddingTop: 8 },
});
