import { CommonActions } from "@react-navigation/native";
import type { RouteName, RouteParams } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Group, type IconName, Row, RowIcon, type RowProps } from "@/design";

type To = { [Name in RouteName]: { to: Name; params?: RouteParams[Name] } }[RouteName];

type Link = Pick<RowProps, "title" | "value" | "trailing"> & { icon: IconName } & To;

/** Rows that lead to other pages. */
export function LinkGroup({ label, links }: { label?: string; links: readonly Link[] }) {
  const navigation = useNavigation();
  return (
    <Group label={label}>
      {links.map(({ to, params, icon, ...row }) => (
        <Row
          key={row.title}
          {...row}
          icon={<RowIcon name={icon} />}
          chevron
          onPress={() => navigation.dispatch(CommonActions.navigate(to, params))}
        />
      ))}
    </Group>
  );
}
