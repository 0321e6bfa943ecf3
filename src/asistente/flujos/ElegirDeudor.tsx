/*
 * Offers the customers with a balance above zero in a searchable list that fills clienteId, or a
 * notice if there are none. The list is recalculated from ctx.clientes on each render, so it
 * follows the current balances.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { ElegirDeLista } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import type { ConDatos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import type { Candidato } from '../../ui/compartido/guiado/tipos.ts';

interface PropiedadesDeElegirDeudor extends ConDatos {
  ctx: ContextoFlujo;
  opciones: readonly Candidato[];
}

/** Quién, de los que traen algo pendiente en la libreta. */
export function ElegirDeudor({ datos, set, ctx, opciones }: PropiedadesDeElegirDeudor) {
  // Zero and negative balances stay out. Each row keeps only the id, the debt for its detail line,
  // and the name given by nombreCliente.
  const deudores = ctx.clientes
    .filter(({ deuda }) => deuda > 0)
    .map((cliente) => ({ id: cliente.id, deuda: cliente.deuda, nombre: nombreCliente(cliente) }));
  // Depends on the debtors, not on opciones: having no suggested candidates does not trigger the
  // notice.
  if (deudores.length === 0)
    return <AvisoDePaso alto>Ahora mismo no hay ninguna cuenta con saldo.</AvisoDePaso>;
  return (
    <ElegirDeLista
      clave="clienteId"
      lista={deudores}
      candidatos={opciones}
      etiqueta="Busca al cliente"
      detalle={({ deuda }) => `Debe ${formatearPesos(deuda)}`}
      datos={datos}
      set={set}
    />
  );
}
