import { CommonActions } from "@react-navigation/native";
import { canOpen, type RouteName, type RouteParams } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Group, type IconName, Row, RowIcon, type RowProps } from "@/design";

type To = { [Name in RouteName]: { to: Name; params?: RouteParams[Name] } }[RouteName];

type Link = Pick<RowProps, "title" | "value" | "trailing"> & { icon: IconName } & To;

/** Rows that lead to other pages. Those whose page doesn't exist are left out, and a group without rows too. */
export function LinkGroup({ label, links }: { label?: string; links: readonly Link[] }) {
  const navigation = useNavigation();
  const open = links.filter(({ to }) => canOpen(to));
  if (open.length === 0) return null;
  return (
    <Group label={label}>
      {open.map(({ to, params, icon, ...row }) => (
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
