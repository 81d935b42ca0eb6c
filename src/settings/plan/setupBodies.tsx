import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { Plan } from "@/core/contract/billing";
import {
  browserStyle,
  Group,
  Icon,
  PlusMark,
  picture,
  Row,
  RowIcon,
  Spinner,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { Flag } from "./Flag";
import { osName, PROVISION_STEPS, specLine } from "./planRecords";

const NBSP = "\u00a0";
/** A line may end behind it, but none begins with it. */
const DOT = `${NBSP}· `;

type SetupBodyProps = {
  /** How many of the steps are. */
  done: number;
  region: string | undefined;
};

export function SetupBody({ done, region }: SetupBodyProps) {
  const { t } = useT();
  return (
    <>
      <Head picture={<PlusMark size={56} />} title={t("Setting up your cloud computer")}>
        {t(
          "About a minute. You can write a task meanwhile — it starts as soon as the computer is ready.",
        )}
      </Head>
      <Group>
        {PROVISION_STEPS.map((step, index) => (
          <Row
            key={step}
            icon={<StepMark state={index < done ? "done" : index === done ? "now" : "later"} />}
            title={t(step)}
            sub={index === 0 ? region : undefined}
          />
        ))}
      </Group>
    </>
  );
}

type ReadyBodyProps = {
  plan: Plan | undefined;
  region: string | undefined;
  country: string | undefined;
  address: string | undefined;
};

export function ReadyBody({ plan, region, country, address }: ReadyBodyProps) {
  const { t } = useT();
  const { fonts } = useTheme();
  return (
    <>
      <Head picture={<PlusMark size={72} icon="check" />} title={t("Plus is on")}>
        <Text>
          {t("Your cloud computer is ready")}
          {region || address ? DOT : null}
          <Text style={styles.together}>
            {region && country ? <Flag country={country} size={16} /> : null}
            {region && country ? NBSP : null}
            {region}
            {region && address ? DOT : null}
            {address ? <Text style={{ fontFamily: fonts.mono }}>{address}</Text> : null}
          </Text>
        </Text>
      </Head>
      <Group>
        <Row
          icon={<RowIcon name="client-computer" />}
          title={t("Linux cloud computer")}
          sub={[specLine(plan), osName(plan)].filter(Boolean).join(" · ")}
        />
        <Row
          icon={<RowIcon name="sparkles" />}
          title={t("Leading models")}
          sub={t("Generous usage, ready to use")}
        />
      </Group>
    </>
  );
}

type HeadProps = { picture: ReactNode; title: string; children: ReactNode };

function Head({ picture, title, children }: HeadProps) {
  const { color } = useTheme();
  return (
    <View style={styles.head}>
      {picture}
      <Text role="heading" style={[styles.title, { color: color.textHeading }]}>
        {title}
      </Text>
      <Text style={[styles.words, { color: color.textSecondary }]}>{children}</Text>
    </View>
  );
}

function StepMark({ state }: { state: "done" | "now" | "later" }) {
  const { t } = useT();
  const { color } = useTheme();
  if (state === "now") return <Spinner size={14} />;
  if (state === "later") {
    return <View style={[styles.ring, { borderColor: color.borderStrong }]} />;
  }
  return (
    <View {...picture(t("Done"))}>
      <Icon name="check" size={18} color={color.successText} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: "center", gap: 12, paddingHorizontal: 24, paddingBottom: 12 },
  title: { fontSize: 23, fontWeight: "700", textAlign: "center", marginTop: 8 },
  words: { fontSize: 14.5, lineHeight: 22, textAlign: "center", maxWidth: 380 },
  // Browsers end a line behind the flag too, unless what follows has room on a line of its own.
  together: browserStyle({ display: "inline-block" }),
  ring: { width: 14, height: 14, borderRadius: 7, borderWidth: 1.5 },
});
