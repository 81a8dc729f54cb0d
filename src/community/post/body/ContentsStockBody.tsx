/*
 * Shows a stock inquiry as two colour boxes, the text and the car, followed by a button with
 * rotating text. Pressing the button logs the event first and then opens the consultation form,
 * with the car's grade in the URL. All data comes from the post in the props, and nothing is kept
 * in state here.
 */
import { StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { navigate } from '@/core/navigation/navigation';
import { CONSULTING } from '@/core/navigation/routeNames';
import { Colors, FontFamily } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

import { Block, PostText, Spaced } from './blocks';
import { FactBox, factTextStyle, ReviewedCar, type CarBodyProps } from './boxes';
import { RotatingText } from './RotatingText';
import type { ShownPost } from '../useShownPost';

/**
 * Used as one of the rotating texts, as the label for screen readers and as the logged action, so
 * a new wording also changes what analytics receives.
 */
const CONSULT = '상담신청 바로가기';
const INVITATIONS = ['가장 정확한 건 상담신청 뿐! 카브린!', CONSULT];

/** Opens the consultation form for the car of the post. */
function openStockConsultation(post: ShownPost): void {
  const { car_brand: brand, car_model: model, id_carbrand: brandId, id_carmodel: modelId } = post;
  // Goes to both the log and the route, so the two name the same origin.
  const from = 'community';
  // Each analytics service gets its own event name and payload: one only the action, the other the
  // time, the brand and the model.
  sendLogEvent(
    { airbridge: 'inventory_post_detail_consulting_click', braze: 'consulting_start' },
    {
      airbridge: { action: CONSULT },
      braze: { created: new Date().toISOString(), brand, model, brandId, modelId, from },
    },
  );
  navigate(CONSULTING, { url: `/consulting?id_cargrade=${post.id_cargrade}&is_contents_stock=Y`, from });
}

/**
 * If the post has no colour, the box still appears with its name and an empty value.
 */
const ColourBox = ({ name, colour }: { name: string; colour?: string }) => (
  <FactBox gap={7}>
    <Typography.H12>{name}</Typography.H12>
    <Typography.L14 style={factTextStyle}>{colour}</Typography.L14>
  </FactBox>
);

/** The body of a stock inquiry: the colours, the text, the car, and a button that opens the consultation form. */
export function ContentsStockBody(props: CarBodyProps) {
  const { post } = props;
  return (
    <Block>
      <ColourBox name="외장색상" colour={post.exterior_color} />
      <ColourBox name="내장색상" colour={post.interior_color} />
      <PostText content={post.contents} />
      <Spaced top={24}>
        <ReviewedCar {...props} />
      </Spaced>
      <EventButton aria-label={CONSULT} style={styles.button} onPress={() => openStockConsultation(post)}>
        <RotatingText textList={INVITATIONS} style={styles.invitation} />
      </EventButton>
    </Block>
  );
}

const styles = StyleSheet.create({
  button: {
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 16,
    marginBottom: 10,
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
  invitation: { fontFamily: FontFamily.bold, fontSize: 12, letterSpacing: -0.5, color: Colors.base.white },
});
