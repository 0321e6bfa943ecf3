/*
 * Sorts the store's promotions into groups by their state on the given day and lets each be
 * edited, paused, extended, reused or deleted from its row. Pausing, extending and deleting go
 * straight to the store, while editing and reusing hand a promotion to the parent. The list holds
 * which row has a question open, so there is at most one at a time. Discounts saved on the
 * products themselves get a separate group, where they can only be removed.
 */
import { useMemo, useState } from 'react';
import type { ClaveDia } from '../../../../base/fechas.ts';
import { uid } from '../../../../base/ids.ts';
import { etiquetaPromo, promoActiva } from '../../../../base/mostrador.ts';
import type { Promocion } from '../../../../base/tipos/promociones.ts';
import { avisosDePromociones } from '../../../../reglas/promociones/avisos.ts';
import { type EstadoPromocion, estadoDePromocion } from '../../../../reglas/promociones/calendario.ts';
import {
  esPorFechas,
  extenderPromocion,
  reusarPromocion,
} from '../../../../reglas/promociones/elegirDias.ts';
import { nombreDePromocion } from '../../../../reglas/promociones/nombre.ts';
import { textoDeCalendario } from '../../../../reglas/promociones/textoDeCalendario.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Franja } from '../../../componentes/avisos/Franja.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconCalendario, IconPercent, IconPlus, IconTrash } from '../../../componentes/iconos/iconos.ts';

/**
 * The order here is the order on screen. A promotion whose state is missing from this list would
 * not be drawn in any group.
 */
const GRUPOS_PROMOCIONES: readonly { id: EstadoPromocion['id']; titulo: string }[] = [
  { id: 'vigente', titulo: 'Vigentes' },
  { id: 'programada', titulo: 'Programadas' },
  { id: 'pausada', titulo: 'Pausadas' },
  { id: 'terminada', titulo: 'Terminadas' },
];

interface Propiedades {
  hoy: ClaveDia;
  onNueva: () => void;
  onEditar: (promo: Promocion) => void;
}

/** Las promociones de la tienda, por cómo van hoy. */
export function ListaDePromociones({ hoy, onNueva, onEditar }: Propiedades) {
  const { promociones, productos, getProducto, configurarPromocion } = useStore((t) => ({
    promociones: t.promociones,
    productos: t.productos,
    getProducto: t.getProducto,
    configurarPromocion: t.configurarPromocion,
  }));
  // Kept in the list and not in the row: opening a question closes the one in another row, and the
  // choice survives if a row moves to another group.
  const [abierta, setAbierta] = useState<RenglonAbierto | null>(null);
  const avisos = useMemo(
    () => avisosDePromociones(promociones, getProducto, hoy),
    [promociones, getProducto, hoy],
  );
  // The state depends on hoy as well as on the promotion, so a new day regroups the list even if
  // nobody edits anything.
  const conEstado = useMemo(
    () => promociones.map((promo) => ({ promo, estado: estadoDePromocion(promo, hoy).id })),
    [promociones, hoy],
  );
  // These live in the promo field of each product, not in promociones, and are removed with
  // configurarPromocion. They also count when deciding whether to show the empty message.
  const deAntes = useMemo(() => productos.filter(({ promo }) => promoActiva(promo)), [productos]);

  return (
    <div className="inv-promos">
      <div className="inv-promos-cab">
        <p>Lo que está corriendo y lo que viene.</p>
        <Boton icono={IconPlus} onClick={onNueva}>
          Nueva promoción
        </Boton>
      </div>
      {avisos.map(({ id, texto }) => (
        <Franja key={id} icono={IconCalendario} tono="info">
          {texto}
        </Franja>
      ))}
      {promociones.length + deAntes.length === 0 && (
        <Vacio icon={<IconPercent />} title="Todavía no tienes promociones">
          Crea una y elige cuándo aplica: hoy, unas fechas o cada año.
        </Vacio>
      )}
      {GRUPOS_PROMOCIONES.map(({ id: estado, titulo }) => {
        // Groups with nobody in them are left out, title included.
        const suyas = conEstado.filter((una) => una.estado === estado);
        return (
          suyas.length > 0 && (
            <Panel
              key={estado}
              grupo
              data-estado={estado}
              titulo={<Titulo de={titulo} cuantas={suyas.length} />}
            >
              <Renglones>
                {suyas.map(({ promo }) => (
                  <RenglonDePromocion
                    key={promo.id}
                    {...{ promo, estado, hoy, onEditar }}
                    abierto={abierta?.id === promo.id ? abierta.que : null}
                    alAbrir={(que) => setAbierta(que && { id: promo.id, que })}
                  />
                ))}
              </Renglones>
            </Panel>
          )
        );
      })}
      {deAntes.length > 0 && (
        <Panel grupo titulo={<Titulo de="Puestas antes" cuantas={deAntes.length} />}>
          <Renglones>
            {deAntes.map(({ id, nombre, promo }) => (
              <Renglon key={id} titulo={nombre} nota={promo?.etiqueta || etiquetaPromo(promo)}>
                <Boton tipo="renglon-discreto" onClick={() => configurarPromocion(id, null)}>
                  Quitar
                </Boton>
              </Renglon>
            ))}
          </Renglones>
        </Panel>
      )}
    </div>
  );
}

const Titulo = ({ de, cuantas }: { de: string; cuantas: number }) => (
  <>
    {de} <span className="inv-promos-cuantas">{cuantas}</span>
  </>
);

type Pregunta = 'extender' | 'borrar';
interface RenglonAbierto {
  /**
   * The id rather than the object, because saving a promotion puts a new object in its place.
   */
  id: string;
  que: Pregunta;
}

interface PropiedadesDeRenglon {
  promo: Promocion;
  /**
   * Decides the buttons: a paused promotion can't be extended, and a finished one offers 'Volver a
   * usar' in place of pausing. Reusing builds a promotion with a new id and opens it in the
   * editor; nothing is saved from this row.
   */
  estado: EstadoPromocion['id'];
  hoy: ClaveDia;
  /** Lo que pregunta dentro de su renglón. */
  abierto: Pregunta | null;
  /**
   * With null it closes whatever is open in this row.
   */
  alAbrir: (que: Pregunta | null) => void;
  onEditar: (promo: Promocion) => void;
}

function RenglonDePromocion({ promo, estado, hoy, abierto, alAbrir, onEditar }: PropiedadesDeRenglon) {
  const { getProducto, guardarPromocion, quitarPromocion } = useStore((t) => ({
    getProducto: t.getProducto,
    guardarPromocion: t.guardarPromocion,
    quitarPromocion: t.quitarPromocion,
  }));
  const nombre = nombreDePromocion(promo, getProducto);
  // Pressing the button of the open question closes it; pressing the other one switches directly.
  // With 'extender' open, the bin goes to 'borrar' without passing through null.
  const alternar = (que: Pregunta) => alAbrir(abierto === que ? null : que);
  // Serves as the button label and as the action name given to guardarPromocion, so both describe
  // the change about to be made, not the current state.
  const pausar = promo.pausada ? 'Reanudar' : 'Pausar';
  return (
    <Renglon
      className={abierto ? 'inv-promo-abierta' : ''}
      titulo={nombre}
      nota={textoDeCalendario(promo.cuando)}
    >
      <div className="inv-promo-botones">
        {esPorFechas(promo) && estado !== 'pausada' && (
          <Boton
            tipo="renglon-discreto"
            aria-expanded={abierto === 'extender'}
            onClick={() => alternar('extender')}
          >
            Extender
          </Boton>
        )}
        {estado === 'terminada' ? (
          <Boton tipo="renglon-discreto" onClick={() => onEditar(reusarPromocion(promo, uid('pm'), hoy))}>
            Volver a usar
          </Boton>
        ) : (
          <Boton
            tipo="renglon-discreto"
            onClick={() => guardarPromocion({ ...promo, pausada: !promo.pausada }, pausar)}
          >
            {pausar}
          </Boton>
        )}
        <Boton tipo="renglon" onClick={() => onEditar(promo)}>
          Editar
        </Boton>
        <Boton
          tipo="mini"
          icono={IconTrash}
          nombre={`Borrar ${nombre}`}
          aria-expanded={abierto === 'borrar'}
          onClick={() => alternar('borrar')}
        />
        {abierto === 'extender' && (
          <Extender
            promo={promo}
            hoy={hoy}
            alExtender={(extendida) => {
              // Saved first and closed afterwards. The row doesn't look at what the save answers,
              // so the question closes either way.
              guardarPromocion(extendida, 'Extender');
              alAbrir(null);
            }}
          />
        )}
        {abierto === 'borrar' && (
          <div className="inv-promo-pregunta">
            ¿Borrar esta promoción?
            <Boton tipo="renglon-discreto" autoFocus onClick={() => alAbrir(null)}>
              No
            </Boton>
            <Boton tipo="renglon" onClick={() => quitarPromocion(promo)}>
              Borrar
            </Boton>
          </div>
        )}
      </div>
    </Renglon>
  );
}

interface PropiedadesDeExtender {
  promo: Promocion;
  hoy: ClaveDia;
  /**
   * Receives the whole promotion already extended, ready to be saved as it is.
   */
  alExtender: (extendida: Promocion) => void;
}

function Extender({ promo, hoy, alExtender }: PropiedadesDeExtender) {
  // Kept as text so the field can be left empty while typing. The form exists only while its
  // question is open, so each opening starts again at 7.
  const [dias, setDias] = useState('7');
  // Worked out on every keystroke, so the button knows beforehand whether these days give a valid
  // result. Without one it stays disabled.
  const extendida = extenderPromocion(promo, dias, hoy);
  return (
    <form
      className="inv-promo-pregunta campos-chicos"
      onSubmit={(evento) => {
        // Without this the browser would submit the form and reload the page.
        evento.preventDefault();
        // Repeats the button's condition, so a submit that arrives another way saves nothing when
        // there is no result.
        if (extendida) alExtender(extendida);
      }}
    >
      Extenderla
      <Entrada
        autoFocus
        type="number"
        min={1}
        max={366}
        aria-label="Días"
        sufijo="días"
        value={dias}
        onChange={({ target }) => setDias(target.value)}
      />
      <Boton type="submit" tipo="renglon" disabled={!extendida}>
        Extender
      </Boton>
    </form>
  );
}
